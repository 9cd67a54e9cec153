namespace Kr;

// A mapping that works can help others with the same gamepad.
public sealed partial class KrControllerInputBehaviour
{
    private const string UploadPath = "/Dorvex2_Mobile/ControllerMappings/upload.php";

    /// <summary>Sends a mapping file to the makers, under a name of its own.</summary>
    /// <param name="filePath">Its folder, with a separator at the end.</param>
    /// <param name="fileName">Without ".json".</param>
    [Unused]
    public static void UploadMappingToFTP(string filePath, string fileName)
    {
        string source = filePath + fileName + ".json";
        if (!File.Exists(source)) return;
        string copy = Path.Combine(Folders.Temporary, $"{fileName}_{Guid.NewGuid()}.json");
        try
        {
            Directory.CreateDirectory(Folders.Temporary);
            File.Copy(source, copy);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, copy);
            return;
        }
        KrUploader.UploadFile(copy, ServiceSettings.Get("mappings", "url").TrimEnd('/') + UploadPath, "Uploads", success =>
        {
            File.Delete(copy);
            Log.Info($"[KrControllerInputBehaviour]: The mapping was sent: {success}");
        });
    }
}
