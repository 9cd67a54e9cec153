/*
 * Sends HTTP requests and gathers what came back in a WebAnswer. Get, Head and both forms of Post
 * only build a WebQuery and pass it to Send, which wraps it in a WebCall. Ask does the exchange:
 * it sends the query, checks status and range, and lets Read collect the body in memory or Save
 * append it to a file. Failures during the exchange come back as the answer's Error instead of an
 * exception.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Net.Security;
using System.Text;

namespace Kr.Engine;

/// <summary>Web requests that never hold up a frame. Each gives its answer, good or bad, exactly once and on the main thread.</summary>
public static class Web
{
    /// <summary>An answer kept in memory must not be larger.</summary>
    private const int MostBytes = 64 << 20;

    /// <summary>
    /// Shared by the requests without a thumbprint, so that they can reuse open connections. Ask
    /// must not dispose of it.
    /// </summary>
    private static readonly HttpClient client = NewClient("");

    public static WebCall Get(string address, Action<WebAnswer>? whenDone = null, float timeout = 5) =>
        Send(new WebQuery(address) { Timeout = timeout }, whenDone);

    /// <summary>Asks only for size, date and final address.</summary>
    public static WebCall Head(string address, Action<WebAnswer>? whenDone = null, float timeout = 30) =>
        Send(new WebQuery(address) { Method = HttpMethod.Head, Timeout = timeout }, whenDone);

    /// <summary>Posts a form that is encoded already, such as "token=17&amp;name=A%20B".</summary>
    public static WebCall Post(string address, string form, Action<WebAnswer>? whenDone = null, float timeout = 30) =>
        Send(new WebQuery(address)
        {
            Method = HttpMethod.Post, Timeout = timeout,
            Body = new ByteArrayContent(
                Encoding.UTF8.GetBytes(form)) { Headers = { ContentType = new("application/x-www-form-urlencoded") } },
        }, whenDone);

    /// <summary>Posts fields and files. A file's key is its field's name.</summary>
    public static WebCall Post(string address, IEnumerable<KeyValuePair<string, string>> fields,
        IEnumerable<(string Field, string Name, byte[] Content)> files, Action<WebAnswer>? whenDone = null, float timeout = 30)
    {
        var body = new MultipartFormDataContent();
        foreach (var (name, value) in fields) body.Add(new StringContent(value), name);
        // The file name in the third argument marks the part as a file; the fields above go
        // without one.
        foreach (var (field, name, content) in files) body.Add(new ByteArrayContent(content), field, name);
        return Send(new WebQuery(address) { Method = HttpMethod.Post, Timeout = timeout, Body = body }, whenDone);
    }

    public static WebCall Send(WebQuery request, Action<WebAnswer>? whenDone = null) => new(request, whenDone);

    internal static async Task<WebAnswer> Ask(WebQuery request, Action<int> report, CancellationTokenSource cancellation)
    {
        // A connection that was opened without the thumbprint must not serve a request that asks for it.
        HttpClient own = request.Thumbprint.Length == 0 ? client : NewClient(request.Thumbprint);
        var timeout = TimeSpan.FromSeconds(request.Timeout);
        // Ends when the caller cancels or when the time is up. The caller's own source stays
        // apart, so that the handler below can tell which of the two it was.
        using var timer = CancellationTokenSource.CreateLinkedTokenSource(cancellation.Token);
        // Stands in until headers arrive, so a request that gets no answer still reports its
        // address.
        var answer = new WebAnswer { Address = request.Address };
        try
        {
            timer.CancelAfter(timeout);
            using var message = new HttpRequestMessage(request.Method, request.Address) { Content = request.Body };
            // Both ends are included: 0 and 99 ask for 100 bytes. Without a range the pattern
            // doesn't match.
            if (request.Range is var (first, last)) message.Headers.Range = new RangeHeaderValue(first, last);
            using HttpResponseMessage response = await own.SendAsync(message, HttpCompletionOption.ResponseHeadersRead, timer.Token);
            // From here on, errors too carry status and headers. The address is the one after
            // redirections. For a part, Length is the size of the whole: "bytes 500-999/2000"
            // gives 2000, not 500. It is -1 if the server doesn't tell.
            answer = new WebAnswer
            {
                Status = (int)response.StatusCode, Address = response.RequestMessage?.RequestUri?.AbsoluteUri ?? request.Address,
                LastModified = response.Content.Headers.LastModified?.UtcDateTime,
                Length = response.Content.Headers.ContentRange?.Length ?? response.Content.Headers.ContentLength ?? -1,
            };
            if (!response.IsSuccessStatusCode) return answer with { Error = $"{answer.Status} {response.ReasonPhrase}" };
            if (request.Method == HttpMethod.Head) return answer;
            // A server may ignore the range and answer 200 with everything. Appended to a file
            // that has the first 1000 bytes already, that would repeat them. A range from 0 may
            // pass, because the whole starts there too.
            if (request.Range is { First: > 0 } && response.StatusCode != HttpStatusCode.PartialContent)
                return answer with { Error = "The server sent the whole file instead of the part asked for." };
            // The same danger with a part: bytes from another place would leave a gap or an
            // overlap in the file.
            if (request.Range is var (start, _) && response.Content.Headers.ContentRange?.From is { } sent && sent != start)
                return answer with { Error = "The server sent another part than the one asked for." };

            await using Stream body = await response.Content.ReadAsStreamAsync(timer.Token);
            // In memory, the timeout covers the request from start to end, body included.
            if (request.File.Length == 0) return answer with { Bytes = await Read(body, report, timer.Token) };
            // For a file, each block that arrives starts the timeout afresh. It limits the
            // silence, not the download: with 30 seconds, one of ten minutes is fine while data
            // keeps coming.
            await Save(body, request, report, () => timer.CancelAfter(timeout), timer.Token);
            return answer;
        }
        catch (OperationCanceledException)
        {
            return answer with { Error = cancellation.IsCancellationRequested
                ? "The request was cancelled."
                : $"No answer within {request.Timeout} seconds." };
        }
        catch (Exception e)
        {
            // The outer message often only points to the inner one, for instance when a secure
            // connection fails.
            return answer with { Error = e.InnerException is null ? e.Message : $"{e.Message} {e.InnerException.Message}" };
        }
        finally { if (own != client) own.Dispose(); }
    }

    private static async Task<byte[]> Read(Stream body, Action<int> report, CancellationToken end)
    {
        var content = new MemoryStream();
        byte[] buffer = new byte[32768];
        for (int count; (count = await body.ReadAsync(buffer, end)) > 0; report(count))
        {
            // Checked before the block is stored, so exactly MostBytes still pass. The announced
            // length isn't relied on, as it may be absent.
            if (content.Length + count > MostBytes) throw new IOException("The answer is too large.");
            content.Write(buffer, 0, count);
        }
        return content.ToArray();
    }

    private static async Task Save(Stream body, WebQuery request, Action<int> report, Action keepWaiting, CancellationToken end)
    {
        // Appending lets a request with a range go on where an earlier one stopped. Others may
        // read and write the file meanwhile.
        await using var file = new FileStream(request.File, FileMode.Append, FileAccess.Write, FileShare.ReadWrite);
        byte[] buffer = new byte[1 << 17];
        // Limits what this answer brings; bytes that the file had before don't count.
        long left = request.MostBytes;
        for (int count; (count = await body.ReadAsync(buffer, end)) > 0; report(count))
        {
            left -= count;
            if (left < 0) throw new IOException("The answer is too large.");
            file.Write(buffer, 0, count);
            // Hands each block to the system at once, so that the file's length shows what has
            // arrived, even if the next read fails.
            file.Flush();
            keepWaiting();
        }
    }

    private static HttpClient NewClient(string thumbprint)
    {
        var handler = new SocketsHttpHandler
        {
            UseProxy = false,
            MaxAutomaticRedirections = 20,
            PooledConnectionLifetime = TimeSpan.FromMinutes(5)
        };
        // The usual checks must succeed and the thumbprint must match as well. It is compared as
        // plain hex digits in either case: "ab12" fits "AB12", "AB:12" doesn't.
        if (thumbprint.Length > 0)
            handler.SslOptions.RemoteCertificateValidationCallback = (_, certificate, _, faults) =>
                faults == SslPolicyErrors.None && thumbprint.Equals(certificate?.GetCertHashString(), StringComparison.OrdinalIgnoreCase);
        // HttpClient's own limit is 100 seconds by default and would cut off longer timeouts; the
        // timer in Ask does this work.
        return new HttpClient(handler) { Timeout = System.Threading.Timeout.InfiniteTimeSpan };
    }
}
