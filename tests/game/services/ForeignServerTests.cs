/*
 * Checks that KrDownloader can resume against a real nginx, not just against a server made for the
 * tests. The test writes a file, starts nginx on its folder and puts a BreakingLine in between,
 * which passes bytes on and hangs up in the middle. The downloader only knows the port of the
 * line, so all its traffic can be cut. Without nginx on the machine the test is skipped.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Kr;

namespace Game.Tests;

/// <summary>Fetches a file from nginx, a web server that others have written, over a line that breaks off.</summary>
public sealed class ForeignServerTests : ServiceFixture
{
    private const string Server = "/usr/sbin/nginx";

    private sealed class NginxFactAttribute : FactAttribute
    {
        /// <summary>
        /// Looks when the tests are discovered, so a missing program shows as skipped and not as
        /// failed.
        /// </summary>
        public NginxFactAttribute() { if (!File.Exists(Server)) Skip = "nginx is not installed"; }
    }

    [NginxFact]
    public void A_download_that_is_cut_off_three_times_ends_whole()
    {
        byte[] content = new byte[3_000_000];
        new Random(1).NextBytes(content);
        string folder = Path.Combine(KrDownloader.CacheDirectory, "server"), path = Path.Combine(KrDownloader.CacheDirectory, "copy");
        Directory.CreateDirectory(folder);
        File.WriteAllBytes(Path.Combine(folder, "file"), content);
        int port = LoopbackServer.FreePort();
        using Process nginx = Start(folder, port);
        try
        {
            using var line = new BreakingLine(port) { CutsLeft = 3 };
            var download = new KrDownloader($"http://127.0.0.1:{line.Port}/file", path, null, checkAddress: true, showMessages: true, "",
                useCreationTime: false);
            Run(download.Download());
            // The zero proves that all three cuts took place; without it, a download that was
            // never disturbed would pass as well.
            Assert.Equal((true, 0), (download.IsFinished, line.CutsLeft));
            Assert.Equal(content, File.ReadAllBytes(path));
        }
        finally
        {
            // Runs after a failed assertion too, so that no nginx stays behind with the port and
            // the folder.
            nginx.Kill(entireProcessTree: true);
            nginx.WaitForExit();
        }
    }

    private static Process Start(string folder, int port)
    {
        string settings = Path.Combine(folder, "nginx.conf");
        // With daemon and master process off, nginx stays in the very process that was started, so
        // Kill reaches it. Pid and temporary files go to the test's folder, so no system folder
        // has to be writable.
        File.WriteAllText(settings, $$"""
            daemon off;
            master_process off;
            pid {{folder}}/pid;
            events { }
            http {
              access_log off;
              client_body_temp_path {{folder}}/body; proxy_temp_path {{folder}}/proxy; fastcgi_temp_path {{folder}}/fast;
              uwsgi_temp_path {{folder}}/uwsgi; scgi_temp_path {{folder}}/scgi;
              server { listen 127.0.0.1:{{port}}; root {{folder}}; }
            }
            """);
        Process nginx = Process.Start(Server, ["-e", folder + "/errors", "-c", settings]);
        // The process exists before it listens, so the download must not begin until a connection
        // succeeds.
        Await(() => IsListening(port));
        return nginx;
    }

    private static bool IsListening(int port)
    {
        try
        {
            using var probe = new TcpClient("127.0.0.1", port);
            return true;
        }
        catch (SocketException) { return false; }
    }

    /// <summary>Leads to another port of this computer, and breaks off after some bytes as often as a test wants.</summary>
    private sealed class BreakingLine : IDisposable
    {
        private const int BytesUntilCut = 500_000;

        /// <summary>
        /// Port 0 lets the system pick a free one, which Port reads back after the start.
        /// </summary>
        private readonly TcpListener listener = new(IPAddress.Loopback, 0);

        public BreakingLine(int target)
        {
            listener.Start();
            // Each caller is served by a task of its own. The loop ends when Dispose makes the
            // pending accept throw.
            _ = Task.Run(async () =>
            {
                while (true) _ = Lead(await listener.AcceptTcpClientAsync(), target);
            });
        }

        public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

        public int CutsLeft { get; set; }

        public void Dispose() => listener.Dispose();

        private async Task Lead(TcpClient caller, int target)
        {
            using TcpClient near = caller, far = new TcpClient("127.0.0.1", target);
            // Requests flow to the server in the background while the loop below carries the
            // answers back.
            _ = near.GetStream().CopyToAsync(far.GetStream());
            byte[] buffer = new byte[50_000];
            int passed = 0;
            for (int count; (count = await far.GetStream().ReadAsync(buffer)) > 0;)
            {
                await near.GetStream().WriteAsync(buffer.AsMemory(0, count));
                passed += count;
                // Counts per connection, headers included. With reads of at most 50,000 bytes, a
                // cut comes after ten reads at the earliest, and the last piece is still
                // delivered.
                if (CutsLeft == 0 || passed < BytesUntilCut) continue;
                CutsLeft--;
                // Leaving disposes both clients, and that is what breaks the line.
                return;
            }
        }
    }
}
