namespace Kr;

/// <summary>Shares pictures. Here that means: keeps them, with their description, where the player can find them.</summary>
public static class KrFacebookUtils
{
    public static string PicturesFolder { get; set; } =
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.MyPictures, Environment.SpecialFolderOption.DoNotVerify),
            "Groundwork");

    /// <summary>Gives the path of the picture, or null when it could not be written.</summary>
    public static string? UploadScreenshot(Texture screenshot, string description)
    {
        string path = Path.Combine(PicturesFolder, $"{DateTime.Now:yyyy-MM-dd HH-mm-ss}.png");
        try
        {
            Directory.CreateDirectory(PicturesFolder);
            File.WriteAllBytes(path, TexturePng.Encode(screenshot));
            if (description.Length > 0) File.WriteAllText(Path.ChangeExtension(path, ".txt"), description);
            return path;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, path);
            return null;
        }
    }
}
