using System.Collections;

namespace Kr;

/// <summary>
/// Fetches a file from a web server and goes on where an earlier transfer broke off. Wait for <see cref="Probe"/>, then run
/// <see cref="Download"/> as a routine. Only one downloader transfers at a time.
/// </summary>
public sealed class KrDownloader
{
    /// <summary>Tries in a row that bring nothing new.</summary>
    private const int MostFailures = 5;
    private const float SecondsBetweenTries = 1;

    private static bool downloadIsRunning;

    private readonly bool checksAddress;
    private readonly bool showMessages;
    private readonly bool useCreationTime;
    private readonly string thumbprint;
    private readonly Action<float>? progressCallback;
    private string remoteFile;
    private WebCall? request;
    private bool isProbed;
    private bool isCancelled;

    /// <summary>The server can't continue a file: each transfer begins anew.</summary>
    private bool takesWholeOnly;

    /// <summary>Asks the server for the file's size and date.</summary>
    /// <param name="checkAddress">A server that leads to another address is an error.</param>
    /// <param name="showMessages">Says in the log what goes wrong.</param>
    /// <param name="thumbprint">What the server's certificate must have besides being valid; may be empty.</param>
    /// <param name="useCreationTime">Of the local file; otherwise the time of its last change counts.</param>
    public KrDownloader(string remoteFile, string localFile, Action<float>? progressCallback, bool checkAddress, bool showMessages,
        string thumbprint, bool useCreationTime)
    {
        this.remoteFile = remoteFile;
        this.progressCallback = progressCallback;
        this.showMessages = showMessages;
        this.thumbprint = thumbprint;
        this.useCreationTime = useCreationTime;
        LocalFile = localFile;
        checksAddress = checkAddress;
        if (showMessages) Print("Creating download for: " + remoteFile);
        if (ServiceSettings.IsSafe(remoteFile))
            Web.Send(new WebQuery(remoteFile) { Method = HttpMethod.Head, Thumbprint = thumbprint }, OnProbed);
        else
        {
            isProbed = true;
            Fail("The address is not safe.");
        }
    }

    public static string CacheDirectory => Folders.Persistent + Path.DirectorySeparatorChar;

    public string LocalFile { get; }

    /// <summary>Larger files are refused, and those whose size the server does not tell are broken off there.</summary>
    public long MostBytes { get; init; } = 4L << 30;

    /// <summary>Nothing else is known before this is over.</summary>
    public IWait Probe => Wait.For(() => isProbed);

    /// <summary>In bytes; -1 when the server does not say.</summary>
    public long RemoteFileSize { get; private set; } = -1;

    /// <summary>In universal time; the smallest date when the server does not say.</summary>
    public DateTime RemoteLastModified { get; private set; }

    /// <summary>Empty while all goes well.</summary>
    public string Error { get; private set; } = "";

    public bool DidThrowError => Error.Length > 0;

    /// <summary>The whole file is there, as the server has it.</summary>
    public bool IsFinished { get; private set; }

    /// <summary>There is no local file, or the server has a newer one.</summary>
    public bool IsOutdated => !File.Exists(LocalFile) || RemoteLastModified > LocalLastModified;

    /// <summary>0 to 1.</summary>
    public float Progress
    {
        get;
        private set
        {
            field = value;
            progressCallback?.Invoke(value);
        }
    }

    private DateTime LocalLastModified => useCreationTime ? File.GetCreationTimeUtc(LocalFile) : File.GetLastWriteTimeUtc(LocalFile);

    private long LocalSize => File.Exists(LocalFile) ? new FileInfo(LocalFile).Length : 0;

    /// <summary>Ends the transfer; what has come stays, to be continued another time.</summary>
    public void CancelDownload()
    {
        isCancelled = true;
        request?.Cancel();
    }

    /// <summary>Brings the file over some frames. It always ends: see <see cref="IsFinished"/> and <see cref="Error"/>.</summary>
    public IEnumerator Download()
    {
        yield return Probe;
        while (!DidThrowError && downloadIsRunning) yield return null;
        if (DidThrowError) yield break;
        downloadIsRunning = true;
        try
        {
            if (IsCached() || !TryPrepare()) yield break;
            for (int failures = 0; !IsFinished && !DidThrowError;)
            {
                long before = LocalSize;
                yield return Transfer(before);
                if (IsFinished || DidThrowError) yield break;
                failures = !takesWholeOnly && LocalSize > before ? 0 : failures + 1;
                if (failures == MostFailures) Fail(request!.Answer!.Error);
                else if (!takesWholeOnly || TryDelete()) yield return Wait.RealSeconds(SecondsBetweenTries);
            }
        }
        finally { downloadIsRunning = false; }
    }

    private bool IsCached()
    {
        IsFinished = !IsOutdated && LocalSize == RemoteFileSize;
        if (IsFinished) Print("File already cached, not downloading: " + LocalFile);
        return IsFinished;
    }

    /// <summary>Leaves the beginning of the server's file, or nothing.</summary>
    private bool TryPrepare()
    {
        takesWholeOnly = RemoteFileSize < 0;
        if (!File.Exists(LocalFile)) return true;
        if (IsOutdated) Print("Local file is outdated, deleting");
        else if (LocalSize > RemoteFileSize) Print("Local file is larger than remote file. Should not happen.", isError: !takesWholeOnly);
        else return true;
        return TryDelete();
    }

    private IEnumerator Transfer(long from)
    {
        Print($"[Downloading: {remoteFile}]");
        request = Web.Send(new WebQuery(remoteFile)
        {
            File = LocalFile, Thumbprint = thumbprint, Range = takesWholeOnly ? null : (from, RemoteFileSize - 1),
            MostBytes = RemoteFileSize < 0 ? MostBytes : RemoteFileSize - from,
        });
        while (!request.IsOver)
        {
            Progress = ShareOf(from + request.Received);
            yield return null;
        }
        WebAnswer answer = request.Answer!;
        if (isCancelled) Fail("The download was cancelled.");
        else if (HasChanged(answer)) StartOver(answer);
        else if (from > 0 && answer.Status == 200) takesWholeOnly = true; // nothing of it was taken
        else if (answer.IsGood && (RemoteFileSize < 0 || LocalSize == RemoteFileSize)) Finish();
        else MarkVersion();
    }

    /// <summary>Somebody has put another file in its place meanwhile.</summary>
    private bool HasChanged(WebAnswer answer) => answer.Status is 200 or 206 && answer.LastModified is { } date
        && date != RemoteLastModified && RemoteLastModified != default;

    private void StartOver(WebAnswer answer)
    {
        RemoteLastModified = answer.LastModified!.Value;
        RemoteFileSize = answer.Length;
        if (TryDelete() && RemoteFileSize > MostBytes) Fail($"The file has {RemoteFileSize} bytes.");
    }

    private void Finish()
    {
        MarkVersion();
        Progress = 1;
        IsFinished = true;
        Print("[Finished download.]");
    }

    /// <summary>The local file's date says which of the server's files it belongs to.</summary>
    private void MarkVersion()
    {
        if (RemoteLastModified != default && File.Exists(LocalFile)) File.SetLastWriteTimeUtc(LocalFile, RemoteLastModified);
    }

    private bool TryDelete()
    {
        try
        {
            File.Delete(LocalFile);
            Progress = 0;
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, LocalFile);
            Fail("Could not delete local file");
            return false;
        }
    }

    private void OnProbed(WebAnswer answer)
    {
        isProbed = true;
        if (!answer.IsGood) Fail(answer.Error);
        else if (checksAddress && answer.Address != new Uri(remoteFile).AbsoluteUri)
            Fail("ERROR: RequestUri and ResponseUri differ: Response:" + answer.Address);
        else
        {
            remoteFile = answer.Address;
            RemoteFileSize = answer.Length;
            RemoteLastModified = answer.LastModified ?? default;
            if (RemoteFileSize > MostBytes) Fail($"The file has {RemoteFileSize} bytes.");
            else if (!IsOutdated) Progress = ShareOf(LocalSize);
        }
    }

    private float ShareOf(long bytes) => RemoteFileSize > 0 ? Math.Min(1, (float)bytes / RemoteFileSize) : 0;

    private void Fail(string error)
    {
        Error = error.Length > 0 ? error : "The transfer ended too early.";
        if (showMessages) Log.Warning($"[ResumableDownload] {remoteFile}: {Error}");
    }

    private static void Print(string message, bool isError = false)
    {
        if (isError) Log.Error("[ResumableDownload] " + message);
        else Log.Info("[ResumableDownload] " + message);
    }
}
