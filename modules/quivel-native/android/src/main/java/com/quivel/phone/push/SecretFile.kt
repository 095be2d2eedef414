package com.quivel.phone.push

import android.content.Context
import android.security.keystore.KeyGenParameterSpec
import android.security.keystore.KeyProperties
import java.io.File
import java.security.KeyStore
import javax.crypto.Cipher
import javax.crypto.KeyGenerator
import javax.crypto.SecretKey
import javax.crypto.spec.GCMParameterSpec

private const val KEYSTORE = "AndroidKeyStore"
private const val KEY = "quivel-push"
private const val ALGORITHM = "AES/GCM/NoPadding"
private const val TAG_BITS = 128

/** A text that only this app on this phone can read: encrypted by a key that never leaves it, in no backup. */
class SecretFile(context: Context, name: String) {
  private val file = File(context.noBackupFilesDir, name)

  /**
   * What can't be kept is given up, with a key that may be broken: the app hands it over again at its next start.
   * Phones' keystores fail in many ways, some of them none of Java's own.
   */
  fun write(text: String) {
    try {
      val cipher = Cipher.getInstance(ALGORITHM).apply { init(Cipher.ENCRYPT_MODE, key()) }
      val sealed = cipher.doFinal(text.toByteArray())
      file.writeBytes(byteArrayOf(cipher.iv.size.toByte()) + cipher.iv + sealed)
    } catch (_: Exception) {
      delete()
      forgetKey()
    }
  }

  fun read(): String? = try {
    val bytes = file.readBytes()
    val start = 1 + bytes[0]
    val spec = GCMParameterSpec(TAG_BITS, bytes, 1, start - 1)
    val cipher = Cipher.getInstance(ALGORITHM).apply { init(Cipher.DECRYPT_MODE, key(), spec) }
    String(cipher.doFinal(bytes, start, bytes.size - start))
  } catch (_: Exception) {
    null
  }

  fun delete() {
    file.delete()
  }

  private fun store() = KeyStore.getInstance(KEYSTORE).apply { load(null) }

  private fun forgetKey() {
    try {
      store().deleteEntry(KEY)
    } catch (_: Exception) {
      // Then it is tried again with the next text.
    }
  }

  private fun key(): SecretKey {
    (store().getKey(KEY, null) as? SecretKey)?.let { return it }
    val purposes = KeyProperties.PURPOSE_ENCRYPT or KeyProperties.PURPOSE_DECRYPT
    val spec = KeyGenParameterSpec.Builder(KEY, purposes)
      .setBlockModes(KeyProperties.BLOCK_MODE_GCM)
      .setEncryptionPaddings(KeyProperties.ENCRYPTION_PADDING_NONE)
      .build()
    return KeyGenerator.getInstance(KeyProperties.KEY_ALGORITHM_AES, KEYSTORE).apply { init(spec) }.generateKey()
  }
}
