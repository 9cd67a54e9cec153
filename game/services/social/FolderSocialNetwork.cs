using Kr.Localization;
using Kr.UI;

namespace Kr;

/// <summary>A network of one: what is posted lies in a folder, as a network would get it.</summary>
internal sealed class FolderSocialNetwork(string folder) : IKrSocialNetwork
{
    private readonly HashSet<string> permissions = [];

    public string UserId { get; private set; } = "";

    public IReadOnlyCollection<string> Permissions => permissions;

    /// <summary>Asks first: who has signed out does not want to be signed in by the next picture.</summary>
    public void LogIn(IReadOnlyList<string> permissions, Action<string> answer) => KrUIWindowController.ShowConfirmWindow(
        KrText.sharing_title.Translate(), KrText.sharing_ask.Translate(folder), () =>
        {
            UserId = Environment.UserName;
            this.permissions.UnionWith(permissions);
            answer("");
        }, () => answer(""));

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

    public void LogEvent(string name, float? value)
    {
        try { File.AppendAllText(Path.Combine(folder, "events.txt"), $"{name}\t{value}\n"); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Warning("[FolderSocialNetwork]: " + e.Message); }
    }
}
