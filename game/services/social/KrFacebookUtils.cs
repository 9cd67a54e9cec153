namespace Kr;

/// <summary>
/// Shares pictures: keeps them, with their description, where the player can find them, and posts them if there is a network.
/// </summary>
public static partial class KrFacebookUtils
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
            byte[] picture = TexturePng.Encode(screenshot);
            File.WriteAllBytes(path, picture);
            if (description.Length > 0) File.WriteAllText(Path.ChangeExtension(path, ".txt"), description);
            Post(picture, description);
            return path;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, path);
            return null;
        }
    }
}
