using System.Collections;

namespace Kr.Xbox;

/// <summary>Sign-in, storage and achievements of a console. Only that console's port has them, and no callback runs before.</summary>
[Unused]
public static class KrXboxManager
{
    /// <summary>What the console's maker registers the game under: the port sets them.</summary>
    public const string EVENT_MANIFEST_FILE = "", TITLE_ID = "", SERIVCE_CONFIG_ID = "";

    public static IEnumerator InitializeXbox()
    {
        yield return null;
    }

    public static IEnumerator WaitForSuspend()
    {
        yield return null;
    }

    public static void SetActiveGameepadIndex(uint index) { }

    public static void ReadProfilesFromStorage(Action? doneCallback) { }

    public static void UploadCurrentProfile() { }

    public static void UploadPlayerPrefs(IReadOnlyDictionary<string, string> data) { }

    public static void RequestSignIn(Action<bool, int>? doneCallback, bool setUserCondition, uint controllerId) { }

    public static void RequestSignInOnSignInCompleted(int resultType, int userId) { }

    public static void GetAchievments() => Log.Info("[XboxManager]: GetAchievments");

    public static void UpdateAchievement() { }

    public static void UpdateAchievement2() { }
}
