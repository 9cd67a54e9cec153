using Kr.FileSystem;

namespace Kr.Content;

/// <summary>The pictures delivered with the game, known by their place below the folder of delivered files.</summary>
public static class AllPictures
{
    private const string Folder = "UI", Ending = ".webp";

    public static void Register()
    {
        DrawnPictures.Register();
        string root = KrFileManager.StreamingAssetsPath, folder = Path.Combine(root, Folder);
        if (!Directory.Exists(folder)) return;
        foreach (string file in Directory.EnumerateFiles(folder, "*" + Ending, SearchOption.AllDirectories))
            Resources.Register(Path.GetRelativePath(root, file)[..^Ending.Length].Replace('\\', '/'), () => Sprite.FromFile(file));
    }
}
