using System.Collections;

namespace Kr.UI;

/// <summary>Covers the picture while something happens that the player should not see.</summary>
public partial class KrUILoadingScreenController
{
    [Flags]
    public enum ScreenType { Undefined = 0, Feedback = 1, Tip = 2, Loadingbar = 4, Black = 8 }

    private static KrRoutineRunner? runner;

    /// <summary>Runs the action behind the screen, then the callback.</summary>
    public static void OpenLoadingScreen(IEnumerator action, Action? callback, Action? failedCallback, bool waitForTileLoading,
        ScreenType screenType, bool instantBlack)
    {
        if (!runner) runner = KrRoutineRunner.Instance;
        runner.StartRoutine(Run(action, callback));
    }

    /// <summary>What is being loaded now.</summary>
    public static void UpdateFeedback(string text) { }

    /// <summary>How much is loaded, from 0 to 1.</summary>
    public static void UpdateLoadingBar(float value) { }

    private static IEnumerator Run(IEnumerator action, Action? callback)
    {
        KrAdministration.GameLoading = true;
        yield return null;
        yield return action;
        callback?.Invoke();
        KrAdministration.GameLoading = false;
    }
}
