using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Kr.Engine;

namespace Engine.Tests;

/// <summary>Asks a small server on this computer.</summary>
public sealed class WebTests : EngineTest
{
    private static readonly DateTime modified = new(2026, 3, 14, 9, 26, 53, DateTimeKind.Utc);
    private static readonly byte[] file = [.. Enumerable.Range(0, 300_000).Select(i => (byte)(i * 7 >> 3))];

    private readonly HttpListener server = new();
    private readonly string address;

    public WebTests()
    {
        address = $"http://127.0.0.1:{Random.Shared.Next(20000, 60000)}/";
        server.Prefixes.Add(address);
        server.Start();
        _ = Serve();
    }

    public override void Dispose()
    {
        server.Close();
        base.Dispose();
    }

    private async Task Serve()
    {
        while (server.IsListening)
        {
            HttpListenerContext call;
            try { call = await server.GetContextAsync(); }
            catch (Exception e) when (e is HttpListenerException or ObjectDisposedException) { return; }
            _ = Task.Run(() => Answer(call.Request, call.Response));
        }
    }

    private static async Task Answer(HttpListenerRequest request, HttpListenerResponse response)
    {
        byte[] body = [];
        switch (request.Url!.AbsolutePath)
        {
            case "/text": body = "Schaufelgröße"u8.ToArray(); break;
            case "/echo":
                using (var reader = new StreamReader(request.InputStream))
                    body = Encoding.UTF8.GetBytes($"{request.ContentType}|{await reader.ReadToEndAsync()}");
                break;
            case "/moved": response.Redirect("/file"); break;
            case "/slow": await Task.Delay(3000); break;
            case "/endless":
                response.SendChunked = true;
                try { while (true) await response.OutputStream.WriteAsync(file); }
                catch (HttpListenerException) { return; }
            case "/file":
                response.AddHeader("Last-Modified", modified.ToString("R"));
                body = file;
                if (request.Headers["Range"] is { } range)
                {
                    int[] ends = [.. range["bytes=".Length..].Split('-').Select(int.Parse)];
                    response.StatusCode = 206;
                    response.AddHeader("Content-Range", $"bytes {ends[0]}-{ends[1]}/{file.Length}");
                    body = file[ends[0]..(ends[1] + 1)];
                }
                break;
            default: response.StatusCode = 404; break;
        }
        response.ContentLength64 = body.Length;
        if (request.HttpMethod != "HEAD") await response.OutputStream.WriteAsync(body);
        response.Close();
    }

    /// <summary>Plays frames until the call is over, and for a while after it.</summary>
    private static WebAnswer Await(Func<Action<WebAnswer>, WebCall> send)
    {
        var answers = new List<WebAnswer>();
        int thread = Environment.CurrentManagedThreadId;
        WebCall call = send(a =>
        {
            Assert.Equal(thread, Environment.CurrentManagedThreadId);
            answers.Add(a);
        });
        for (int i = 0; i < 1000 && !call.IsOver; i++)
        {
            Thread.Sleep(5);
            Frame();
        }
        Frame(3);
        return Assert.Single(answers);
    }

    [Theory]
    [InlineData("text", "Schaufelgröße", "")]
    [InlineData("nothing", "", "404")]
    [InlineData("slow", "", "No answer within 0.5 seconds.")]
    [InlineData("http://127.0.0.1:9/", "", "refused")]
    [InlineData("::no address::", "", "URI")]
    public void Every_question_gets_one_answer_on_the_main_thread(string path, string text, string error)
    {
        WebAnswer answer = Await(done => Web.Get(path.Contains(':') ? path : address + path, done, timeout: 0.5f));
        Assert.Equal((text, error.Length == 0), (answer.Text, answer.IsGood));
        Assert.Contains(error, answer.Error);
    }

    [Fact]
    public void Head_tells_size_date_and_final_address()
    {
        WebAnswer answer = Await(done => Web.Head(address + "moved", done));
        Assert.Equal((address + "file", modified, file.Length, ""), (answer.Address, answer.LastModified, answer.Length, answer.Error));
    }

    [Fact]
    public void Forms_and_files_are_posted()
    {
        Assert.Equal("application/x-www-form-urlencoded|&token=17", Await(done => Web.Post(address + "echo", "&token=17", done)).Text);
        string sent =
            Await(done => Web.Post(address + "echo", [new("name", "Ada")], [("report", "log.txt", "all well"u8.ToArray())], done)).Text;
        Assert.StartsWith("multipart/form-data", sent);
        Assert.Matches("(?s)name=\"?name\"?.*Ada.*name=\"?report\"?; filename=\"?log.txt\"?.*all well", sent);
    }

    [Fact]
    public void A_broken_download_is_continued()
    {
        string path = Path.GetTempFileName();
        File.WriteAllBytes(path, file[..1000]);
        WebAnswer answer = Await(done => Web.Send(new WebQuery(address + "file") { File = path, Range = (1000, file.Length - 1) }, done));
        Assert.Equal((206, file.Length), (answer.Status, answer.Length));
        Assert.Equal(file, File.ReadAllBytes(path));
        File.Delete(path);
    }

    [Fact]
    public void An_answer_without_end_is_cut_off()
    {
        string path = Path.GetTempFileName();
        Assert.Contains("No answer within", Await(done => Web.Get(address + "endless", done, timeout: 0.1f)).Error);
        var query = new WebQuery(address + "endless") { File = path, MostBytes = 900_000 };
        Assert.Contains("too large", Await(done => Web.Send(query, done)).Error);
        Assert.InRange(new FileInfo(path).Length, 0, 900_000);
        File.Delete(path);
    }

    /// <summary>To know the certificate is not enough: somebody must also vouch for it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_certificate_that_nobody_vouches_for_is_refused(bool isKnown)
    {
        using var key = RSA.Create(2048);
        var request = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        using X509Certificate2 made = request.CreateSelfSigned(DateTimeOffset.Now.AddDays(-1), DateTimeOffset.Now.AddDays(1));
        using X509Certificate2 certificate = X509CertificateLoader.LoadPkcs12(made.Export(X509ContentType.Pfx), "");
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        Task<bool> wasTalkedTo = Greet(listener, certificate);

        var query = new WebQuery($"https://localhost:{((IPEndPoint)listener.LocalEndpoint).Port}/")
        {
            Thumbprint = isKnown ? certificate.GetCertHashString() : "",
        };
        Assert.Contains("SSL", Await(done => Web.Send(query, done)).Error);
        Assert.False(await wasTalkedTo);
    }

    /// <summary>True when the caller has sent anything over the encrypted line.</summary>
    private static async Task<bool> Greet(TcpListener listener, X509Certificate2 certificate)
    {
        using TcpClient caller = await listener.AcceptTcpClientAsync();
        await using var line = new SslStream(caller.GetStream());
        try
        {
            await line.AuthenticateAsServerAsync(certificate);
            return await line.ReadAsync(new byte[100]) > 0;
        }
        catch (Exception e) when (e is IOException or System.Security.Authentication.AuthenticationException) { return false; }
    }

    [Fact]
    public void A_cancelled_call_is_answered_too() => Assert.Contains("cancelled", Await(done =>
    {
        WebCall call = Web.Get(address + "slow", done);
        call.Cancel();
        return call;
    }).Error);
}
