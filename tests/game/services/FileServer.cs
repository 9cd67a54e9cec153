/*
 * Serves one block of bytes over HTTP and plays the faults of a bad connection: cut answers,
 * ignored ranges, a missing length. The constructor starts a loop that answers one call after
 * another until Dispose closes the listener. The settings are read anew for each call, so a test
 * can change them between downloads.
 */
using System.Net;

namespace Game.Tests;

/// <summary>A web server on this computer with a single file, which breaks off as often as a test wants.</summary>
public sealed class FileServer : IDisposable
{
    private readonly HttpListener listener = new();

    public FileServer(byte[] content)
    {
        Content = content;
        string root = $"http://127.0.0.1:{LoopbackServer.FreePort()}/";
        Address = root + "file";
        listener.Prefixes.Add(root);
        listener.Start();
        _ = Task.Run(Serve);
    }

    public string Address { get; }

    public byte[] Content { get; set; }

    public DateTime Modified { get; set; } = DateTime.UtcNow.AddDays(-1);

    /// <summary>Answers that end halfway.</summary>
    public int CutsLeft { get; set; }

    public bool IgnoresRanges { get; set; }

    /// <summary>Says nothing about how long the file is.</summary>
    public bool HidesLength { get; set; }

    /// <summary>The ranges that were asked for; empty where the whole file was wanted.</summary>
    public List<string> Asked { get; } = [];

    public void Dispose() => listener.Close();

    private async Task Serve()
    {
        while (listener.IsListening)
        {
            // A connection that fails ends only its own answer; the loop itself ends when the
            // listener is closed.
            try { Answer(await listener.GetContextAsync()); }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException or InvalidOperationException) { }
        }
    }

    private void Answer(HttpListenerContext call)
    {
        HttpListenerResponse response = call.Response;
        bool isHead = call.Request.HttpMethod == "HEAD";
        string range = call.Request.Headers["Range"] ?? "";
        // HEAD calls are left out, so the list holds only requests for content.
        if (!isHead) lock (Asked) Asked.Add(range);
        int first = 0;
        if (range.Length > 0 && !IgnoresRanges)
        {
            // Only the start counts: "bytes=500000-999999" gives 500000, and the answer runs to
            // the end of the content.
            first = int.Parse(range["bytes=".Length..range.IndexOf('-')]);
            response.StatusCode = 206;
            response.Headers["Content-Range"] = $"bytes {first}-{Content.Length - 1}/{Content.Length}";
        }
        response.Headers["Last-Modified"] = Modified.ToString("R");
        if (HidesLength) response.SendChunked = true;
        else response.ContentLength64 = Content.Length - first;
        if (!isHead)
        {
            // Only answers with a body use up a cut. The count goes on below zero, which still
            // means no cut.
            bool isCut = CutsLeft-- > 0;
            int count = (Content.Length - first) / (isCut ? 2 : 1);
            response.OutputStream.Write(Content, first, count);
            response.OutputStream.Flush();
            if (isCut)
            {
                // Drops the connection instead of ending the answer properly, so the client can
                // notice that bytes are missing.
                response.Abort();
                return;
            }
        }
        response.Close();
    }
}
