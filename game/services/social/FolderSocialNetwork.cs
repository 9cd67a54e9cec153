namespace Kr;

/// <summary>A network of one: what is posted lies in a folder, as a network would get it.</summary>
internal sealed class FolderSocialNetwork(string folder) : IKrSocialNetwork
{
    private readonly HashSet<string> permissions = [];

    public string UserId { get; private set; } = "";

    public IReadOnlyCollection<string> Permissions => permissions;

    public void LogIn(IReadOnlyList<string> permissions, Action<string> answer)
    {
        UserId = Environment.UserName;
        this.permissions.UnionWith(permissions);
        answer("");
    }

    public void LogOut()
    {
        UserId = "";
        permissions.Clear();
    }

    public void Post(string path, string fileName, byte[] image, string message, Action<string> answer)
    {
        string file = Path.Combine(folder, path, fileName);
        try
        {
            DurableFile.Write(file, stream => stream.Write(image));
            if (message.Length > 0) File.WriteAllText(Path.ChangeExtension(file, ".txt"), message);
            answer("");
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { answer(e.Message); }
    }

    public void LogEvent(string name, float? value) => File.AppendAllText(Path.Combine(folder, "events.txt"), $"{name}\t{value}\n");
}
