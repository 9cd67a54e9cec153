namespace Kr;

/// <summary>
/// What the game asks of the phone that it runs on. Everywhere else there is nothing to ask for, and the answers here hold.
/// </summary>
public interface IKrPhone
{
    string PackageName => "groundwork";

    /// <summary>Memory for large files is there.</summary>
    bool IsStorageMounted => true;

    string StorageFolder => Folders.Persistent;

    bool HasPermission(string permission) => true;

    /// <summary>Answers with PERMISSION_GRANTED or PERMISSION_DENIED.</summary>
    void RequestPermission(string permission, Action<string> answer) => answer(KrAndroidPermissions.PERMISSION_GRANTED);

    /// <summary>The player has refused once, but may be asked again.</summary>
    bool ShouldExplain(string permission) => false;

    void OpenSettings() { }

    /// <summary>Pixels at each edge that a camera or a round corner covers.</summary>
    KrAndroidSafeArea.Cutout Cutout => default;

    void ShowSpinner(bool isShown) { }

    /// <summary>Shows a number on the icon of the game.</summary>
    void ShowBadge(int number) { }
}

/// <summary>The way to the phone.</summary>
public static class NativeBridge
{
    /// <summary>Notes each question in the log.</summary>
    public static bool LogsCalls { get; set; }

    public static IKrPhone Phone
    {
        get
        {
            if (LogsCalls) Log.Info($"[NativeBridge]: {new System.Diagnostics.StackFrame(1).GetMethod()?.Name}");
            return field;
        }
        set;
    } = new NoPhone();

    private sealed class NoPhone : IKrPhone;
}
