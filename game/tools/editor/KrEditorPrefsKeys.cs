namespace Kr.Editor;

/// <summary>Keys of the developer's preferences.</summary>
[Unused]
public static class KrEditorPrefsKeys
{
    /// <summary>The company that is opened at once.</summary>
    public const string AUTOLOAD_PROFILE = "autoLoadProfile";
}
