/*
 * The constructor picks a free port, starts listening and leaves Serve running in the background
 * until Close. Serve hands calls to the given function one after another, each awaited before the
 * next is accepted.
 */
using System.Net;
using System.Net.Sockets;

namespace Journeys;

/// <summary>A web server on this computer, for the services that a journey uses.</summary>
internal sealed class LocalServer
{
    private readonly HttpListener listener = new();
    private readonly Func<HttpListenerContext, Task> answer;

    /// <param name="answer">Answers one call and closes its response.</param>
    public LocalServer(Func<HttpListenerContext, Task> answer)
    {
        this.answer = answer;
        Address = $"http://127.0.0.1:{FreePort()}/";
        listener.Prefixes.Add(Address);
        listener.Start();
        _ = Task.Run(Serve);
    }

    public string Address { get; }

    public void Close() => listener.Close();

    /// <summary>
    /// Port 0 lets the system choose. The probe is closed on return, so that the listener can take
    /// the port.
    /// </summary>
    private static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    private async Task Serve()
    {
        while (listener.IsListening)
        {
            // Close makes the pending wait throw one of these, which is how the loop normally
            // ends.
            try { await answer(await listener.GetContextAsync()); }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException) { return; }
        }
    }
}
