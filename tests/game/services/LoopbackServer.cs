/*
 * Lets a test play any web service by passing a function from path and body to status and text.
 * The constructor starts a loop in the background that takes one request at a time, notes it and
 * sends the function's answer. The loop ends when Dispose closes the listener. FreePort also
 * serves other tests that need a port of their own.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Game.Tests;

/// <summary>A web server on this computer that notes what it is asked, and gives the answers of a test.</summary>
public sealed class LoopbackServer : IDisposable
{
    private readonly HttpListener listener = new();
    private readonly Func<string, string, (int Status, string Body)> answer;

    /// <param name="answer">By path and body of a request.</param>
    public LoopbackServer(Func<string, string, (int Status, string Body)> answer)
    {
        this.answer = answer;
        Address = $"http://127.0.0.1:{FreePort()}";
        listener.Prefixes.Add(Address + "/");
        listener.Start();
        _ = Task.Run(Serve);
    }

    public string Address { get; }

    /// <summary>Path and body of each request so far.</summary>
    public List<(string Path, string Body)> Requests { get; } = [];

    /// <summary>
    /// Port 0 makes the system choose. The probe is stopped before the number is returned, so that
    /// the caller can listen there.
    /// </summary>
    public static int FreePort()
    {
        var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        int port = ((IPEndPoint)probe.LocalEndpoint).Port;
        probe.Stop();
        return port;
    }

    public void Dispose() => listener.Close();

    private async Task Serve()
    {
        while (listener.IsListening)
        {
            HttpListenerContext call;
            try { call = await listener.GetContextAsync(); }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException) { return; }
            using var reader = new StreamReader(call.Request.InputStream, Encoding.UTF8);
            string path = call.Request.Url!.AbsolutePath;
            string body = await reader.ReadToEndAsync();
            // Noted before the answer goes out, so whoever has received an answer finds its
            // request in the list.
            lock (Requests) Requests.Add((path, body));
            (int status, string text) = answer(path, body);
            call.Response.StatusCode = status;
            byte[] bytes = Encoding.UTF8.GetBytes(text);
            // The length counts bytes, which can be more than the characters of the text.
            call.Response.ContentLength64 = bytes.Length;
            await call.Response.OutputStream.WriteAsync(bytes);
            call.Response.Close();
        }
    }
}
