namespace Kr;

/// <summary>
/// A network on which the player can show pictures. Answers come on the main thread; an error is empty when all went well.
/// </summary>
public interface IKrSocialNetwork
{
    /// <summary>Empty while nobody is logged in.</summary>
    string UserId => "";

    /// <summary>What the player has allowed the game.</summary>
    IReadOnlyCollection<string> Permissions => [];

    void LogIn(IReadOnlyList<string> permissions, Action<string> answer) => answer("There is no social network.");

    void LogOut() { }

    /// <summary>Posts a picture, with a message unless that is empty.</summary>
    void Post(string path, string fileName, byte[] image, string message, Action<string> answer) => answer("There is no social network.");

    void LogEvent(string name, float? value) { }
}
