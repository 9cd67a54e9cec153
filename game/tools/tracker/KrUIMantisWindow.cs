using System.Collections;
using Kr.Debugging.Mantis;

namespace Kr.UI;

/// <summary>Testers file what they find in the bug tracker, from inside the running game.</summary>
public sealed partial class KrUIMantisWindow : KrBehaviour
{
    private const string UserKey = "mantisuser", DefaultProject = "Vessmark_Mobile";
    private const string UsualCategory = "General", MissionCategory = "Missions-Gameplay", MissionLogicCategory = "Missions-Logik",
        MachineCategory = "Machines";
    private const float LongMessage = 6, ShortMessage = 2, DimmedOpacity = 0.2f;

    private bool isBusy;

    /// <summary>The tester has chosen a category: the game no longer guesses one.</summary>
    private bool categoryChanged;

    private static string url => ServiceSettings.Get("tracker", "url");

    private static string projectName => ServiceSettings.Get("tracker", "project") is { Length: > 0 } name ? name : DefaultProject;

    internal static KrUIMantisWindow Create()
    {
        var window = KrUIRootElement.NewCanvas("Bug tracker", KrUILayer.Windows).Add<KrUIMantisWindow>();
        Kit.Backdrop(window.Object).Color = KrUIHelper.COLOR_BLACK_50; // first: all else lies on it
        window.Build(Kit.On(window.Object));
        window.Init();
        return window;
    }

    public override void Init()
    {
        if (KrMantis.loggedIn) InitReport();
        Object.SetActive(false);
        ToolWindow.Put(Object, cancelLogin, CloseWindow);
    }

    public void OpenWindow()
    {
        Object.SetActive(true);
        loginNotice.Content = reportNotice.Content = "";
        if (KrMantis.loggedIn && !categoryChanged)
        {
            GuessCategory();
            CheckCategory();
        }
        ShowLogin(!KrMantis.loggedIn);
    }

    public void CloseWindow() => Object.SetActive(false);

    private void ShowLogin(bool show)
    {
        if (show) userField.SetQuietly(KrPlayerPrefs.GetString(UserKey));
        SetGroup(loginGroup, show ? 1 : 0, show);
        SetGroup(reportGroup, show ? DimmedOpacity : 1, !show);
        (show ? cancelLogin : cancelReport).Select(); // a gamepad needs a place to begin
    }

    private static void SetGroup(CanvasGroup group, float opacity, bool takesInput)
    {
        group.Alpha = opacity;
        group.Interactable = takesInput;
        group.BlocksPointer = takesInput;
    }

    private void OnLogin()
    {
        string user = userField.Value;
        string password = passwordField.Value;
        KrPlayerPrefs.SetString(UserKey, user); // the password is asked for each time: there is no safe place for it here
        string address = url;
        string project = projectName;
        loginNotice.Content = "";
        Work(() => KrMantis.Connect(user, password, address, project), problem =>
        {
            if (problem.Length > 0)
                Tell($"Error while connecting to Mantis: <color=#ff0000>{problem}</color>.\n\n"
                    + "Check username/password and internet connection!", LongMessage);
            if (!KrMantis.loggedIn) return;
            passwordField.SetQuietly("");
            InitReport();
            ShowLogin(false);
        });
    }

    private void OnLogout()
    {
        KrMantis.Disconnect();
        CloseWindow();
    }

    /// <summary>Does on another thread what waits for the tracker, and takes the result in a later frame.</summary>
    private void Work<T>(Func<T> work, Action<T> finish)
    {
        if (isBusy) return;
        isBusy = true;
        KrAdministration.Instance.StartRoutine(Await(Task.Run(work), finish));
    }

    private IEnumerator Await<T>(Task<T> work, Action<T> finish)
    {
        while (!work.IsCompleted) yield return null;
        isBusy = false;
        finish(work.Result);
    }
}
