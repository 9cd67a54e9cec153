using System.Collections;
using System.Globalization;

namespace Kr;

// Pictures that go with a report.
public static partial class KrBugReporter
{
    public static bool savingScreenshot { get; private set; }

    /// <summary>Does nothing while another picture is being taken.</summary>
    /// <param name="callback">Told the picture and where it was kept: nowhere (an empty text) when the disk is full.</param>
    /// <param name="quality">1 to 100.</param>
    /// <param name="path">A folder with its last separator; the report's own without one.</param>
    public static void SaveScreenshot(Action<Texture?, string>? callback, int quality, string? path = null)
    {
        if (savingScreenshot) return;
        savingScreenshot = true;
        ServiceRoutines.Start(TakeScreenshot(callback, quality, path ?? ReportFolder));
    }

    /// <summary>Where the pictures of the next report lie.</summary>
    public static List<string> GetScreenshots() =>
        Directory.Exists(ReportFolder) ? [.. Directory.GetFiles(ReportFolder, "*.jpg")] : [];

    private static IEnumerator TakeScreenshot(Action<Texture?, string>? callback, int quality, string folder)
    {
        yield return Wait.EndOfFrame;
        string file = "";
        Texture? picture = null;
        try
        {
            picture = Display.Capture();
            if (picture is not null) file = Keep(picture, quality, folder);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Exception(e, folder); }
        finally { savingScreenshot = false; }
        callback?.Invoke(picture, file);
    }

    private static string Keep(Texture picture, int quality, string folder)
    {
        Directory.CreateDirectory(folder);
        string file = $"{folder}Screenshot_{DateTime.Now.ToString("dd.MM.yyyy-HH.mm.ss", CultureInfo.InvariantCulture)}.jpg";
        File.WriteAllBytes(file, picture.ToJpeg(quality));
        return file;
    }
}
