package com.quivel.phone.network

import android.app.Application
import android.content.Context
import com.facebook.react.modules.network.OkHttpClientProvider
import expo.modules.core.interfaces.ApplicationLifecycleListener
import expo.modules.core.interfaces.Package
import okhttp3.Interceptor
import okhttp3.RequestBody
import okhttp3.Response
import okio.BufferedSink

/** Autolinking finds it by its name. The app's calls to the server get their client from here, once its code runs. */
class NetworkPackage : Package {
  override fun createApplicationLifecycleListeners(context: Context): List<ApplicationLifecycleListener> =
    listOf(PostsOnce())
}

/**
 * When a connection breaks before the answer is there, the phone's HTTP client sends the call again by itself. A group,
 * a role or a scheduled message would be made twice, so the app's own code decides: it looks first whether it's there.
 */
private class PostsOnce : ApplicationLifecycleListener, Interceptor {
  override fun onCreate(application: Application) = OkHttpClientProvider.setOkHttpClientFactory {
    // Without files of its own: pictures are loaded by it, too, and would stay on the phone after signing out.
    OkHttpClientProvider.createClientBuilder().addInterceptor(this).build()
  }

  override fun intercept(chain: Interceptor.Chain): Response {
    val call = chain.request()
    val body = call.body?.takeIf { call.method == "POST" } ?: return chain.proceed(call)
    return chain.proceed(call.newBuilder().method(call.method, SentOnce(body)).build())
  }
}

private class SentOnce(private val body: RequestBody) : RequestBody() {
  override fun isOneShot() = true
  override fun contentType() = body.contentType()
  override fun contentLength() = body.contentLength()
  override fun writeTo(sink: BufferedSink) = body.writeTo(sink)
}
