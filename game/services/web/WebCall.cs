using System.Net;

namespace Kr;

/// <summary>
/// A request to a server. The game looks at it once a frame and never waits for it: yield return null until <see cref="IsDone"/>.
/// Only servers with a valid certificate are asked, and without one only programs on this computer.
/// </summary>
public sealed class WebCall
{
    /// <summary>No answer that the game expects in memory is longer. Files are downloaded in another way.</summary>
    private const int LongestAnswer = 64 << 20;
    private static readonly TimeSpan usualPatience = TimeSpan.FromSeconds(30);

    private static readonly HttpClient client = new(new SocketsHttpHandler { AllowAutoRedirect = false, ConnectTimeout = usualPatience })
    {
        Timeout = Timeout.InfiniteTimeSpan, // each call has its own
        MaxResponseContentBufferSize = LongestAnswer,
    };

    private readonly CancellationTokenSource patience;
    private readonly Task answer;

    private WebCall(HttpMethod method, string address, HttpContent? content, TimeSpan? patience)
    {
        this.patience = new CancellationTokenSource(patience ?? usualPatience);
        answer = IsAllowed(address)
            ? Task.Run(() => Send(new HttpRequestMessage(method, address) { Content = content }))
            : Task.CompletedTask;
        if (!IsAllowed(address)) Error = "The address is missing, or not a safe one.";
    }

    public bool IsDone => answer.IsCompleted;

    /// <summary>The server has answered, and not with an error.</summary>
    public bool HasSucceeded => IsDone && Error.Length == 0;

    /// <summary>What went wrong, for the log. Empty when nothing did.</summary>
    public string Error { get; private set; } = "";

    public HttpStatusCode Status { get; private set; }

    public byte[] Data { get; private set; } = [];

    /// <summary>The answer in the character set that it declares.</summary>
    public string Text { get; private set; } = "";

    public static WebCall Get(string address, TimeSpan? patience = null) => new(HttpMethod.Get, address, null, patience);

    public static WebCall Post(string address, HttpContent content, TimeSpan? patience = null) =>
        new(HttpMethod.Post, address, content, patience);

    /// <summary>Encrypted, or to a program on this computer.</summary>
    public static bool IsAllowed(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out Uri? uri) && (uri.Scheme == Uri.UriSchemeHttps
            || uri.Scheme == Uri.UriSchemeHttp && uri.IsLoopback);

    public void Cancel() => patience.Cancel();

    private async Task Send(HttpRequestMessage request)
    {
        try
        {
            using HttpResponseMessage response = await client.SendAsync(request, patience.Token).ConfigureAwait(false);
            Status = response.StatusCode;
            Data = await response.Content.ReadAsByteArrayAsync(patience.Token).ConfigureAwait(false);
            Text = await response.Content.ReadAsStringAsync(patience.Token).ConfigureAwait(false);
            if (!response.IsSuccessStatusCode) Error = $"The server answered {(int)Status}.";
        }
        catch (OperationCanceledException) { Error = "The server has not answered in time."; }
        catch (Exception e) when (e is HttpRequestException or IOException or InvalidOperationException) { Error = e.Message; }
        finally { request.Dispose(); }
    }
}
