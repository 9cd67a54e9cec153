using System.Collections;
using System.Net.Http.Headers;

namespace Kr;

/// <summary>Sends files to a web server as a form. A file that is missing or empty is only logged.</summary>
public static class KrUploader
{
    /// <summary>Seconds that a file may take over a slow line.</summary>
    private const float Patience = 300;

    /// <summary>Hosts one call and goes with it.</summary>
    public sealed class KrUploaderHelper : KrBehaviour;

    /// <param name="folder">Where the server is to keep it.</param>
    /// <param name="callback">Hears whether the server has taken it.</param>
    public static void UploadFile(string file, string url, string folder, Action<bool>? callback)
    {
        KrUploaderHelper host = NewHost();
        host.StartRoutine(Upload(file, url, folder, callback, host));
    }

    /// <summary>One after the other. The callback gets an entry for each file that was really sent.</summary>
    [Unused]
    public static void UploadFiles(IReadOnlyList<string> files, string url, string folder, Action<List<bool>>? callback)
    {
        KrUploaderHelper host = NewHost();
        host.StartRoutine(UploadAll(files, url, folder, callback, host));
    }

    private static KrUploaderHelper NewHost() => new SceneObject("Uploader") { KeepAcrossScenes = true }.Add<KrUploaderHelper>();

    private static IEnumerator UploadAll(
        IReadOnlyList<string> files, string url, string folder, Action<List<bool>>? callback, KrUploaderHelper host)
    {
        var results = new List<bool>();
        foreach (string file in files) yield return Upload(file, url, folder, results.Add, finished: null);
        host.Object.Destroy();
        callback?.Invoke(results);
    }

    /// <param name="finished">Is destroyed at the end, if given.</param>
    private static IEnumerator Upload(string file, string url, string folder, Action<bool>? callback, KrUploaderHelper? finished)
    {
        byte[] content = Read(file);
        if (content.Length > 0)
        {
            string name = Path.GetFileName(file);
            Log.Info($"[KrUploader]: Start uploading file '{name}'.");
            string error = "The address is not safe.";
            if (ServiceSettings.IsSafe(url))
            {
                var query = new WebQuery(url) { Method = HttpMethod.Post, Timeout = Patience, Body = FormOf(name, content, folder) };
                WebCall call = Web.Send(query);
                yield return call;
                error = call.Answer!.Error;
            }
            Log.Info(error.Length == 0 ? "[KrUploader]: Uplading finished successfully." : "[KrUploader]: Error Uplading file: " + error);
            callback?.Invoke(error.Length == 0);
        }
        if (finished) finished.Object.Destroy();
    }

    private static byte[] Read(string file)
    {
        if (!File.Exists(file))
        {
            Log.Error("[KrUploader]: File does not exist: " + file);
            return [];
        }
        try
        {
            byte[] content = File.ReadAllBytes(file);
            if (content.Length == 0) Log.Error("[KrUploader]: No data given.");
            return content;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error("[KrUploader]: Error reading file: " + e.Message);
            return [];
        }
    }

    private static MultipartFormDataContent FormOf(string name, byte[] content, string folder)
    {
        var data = new ByteArrayContent(content);
        data.Headers.ContentType = new MediaTypeHeaderValue(KrWebCommon.GetMimeType(Path.GetExtension(name) is { Length: > 0 } type
            ? type : ".bin"));
        return new MultipartFormDataContent
        {
            { new StringContent("upload"), "action" },
            { new StringContent(folder), "folder" },
            { new StringContent("data"), "data" },
            { data, "data", name },
        };
    }
}
