using System.Collections;
using Kr.FileSystem;
using Kr.Localization;
using Kr.UI;

namespace Kr;

/// <summary>
/// Runs in the first scene, before there is any manager: finds the player's language, then loads the main scene behind its picture.
/// </summary>
public sealed partial class KrSceneLoader : KrBehaviour
{
    /// <summary>Each manager waits for a few frames in its set-up.</summary>
    private const int FramesPerPicture = 8;

    public string mainScene = "01-Main";

    /// <summary>Empty until the game's texts are there.</summary>
    public Text? legalNoteHeader, legalNote;

    /// <summary>Says what is being done.</summary>
    public Text? labelState;

    /// <summary>Grows as loading goes on.</summary>
    public GroundLine? sliderProgress;

    /// <summary>What is being done now.</summary>
    public string State
    {
        get;
        set
        {
            field = value;
            if (labelState) labelState.Content = value;
        }
    } = "";

    /// <summary>0 to 1.</summary>
    public float Progress
    {
        get;
        private set
        {
            field = value;
            if (sliderProgress) sliderProgress.Share = value;
        }
    }

    public override void Init()
    {
        Log.Info("[SceneLoader] Init");
        StartRoutine(Init_Internal());
    }

    private IEnumerator Init_Internal()
    {
        if ((!IsContentThere || IsTest) && CanGetContent) yield return CheckPermissionAndStart();
        if (App.IsQuitting || IsTest || !AreFilesComplete()) yield break;
        yield return null;
        InitLanguage();
        if (legalNoteHeader) legalNoteHeader.Content = KrText.legalNoteHeader.Translate();
        if (legalNote) legalNote.Content = KrText.legalNote.Translate();
        State = KrText.loadingScreen_scene.Translate();
        yield return null;
        KrAnalytics.ReadConsent();
        yield return LoadLevelCheck();
    }

    private static bool CanGetContent =>
        ServiceSettings.IsSafe(ContentAddress) || HasDevelopmentSources || KrAndroidExpansionFile.HasMainExpansionFile;

    /// <summary>A copy of the game without its files can do nothing but say so.</summary>
    private static bool AreFilesComplete()
    {
        if (IsContentThere) return true;
        Desktop.Ask("Groundwork", $"Some of the game's files are missing. Please install it again.\n{KrFileManager.StreamingAssetsPath}");
        App.Quit();
        return false;
    }

    private static void InitLanguage()
    {
        try
        {
            KrTextManager.GetLanguage();
            KrTextManager.Init(force: false, isSceneLoaderInit: true);
        }
        catch (Exception e) { Log.Exception(e); } // the game can be played without words
    }

    private IEnumerator LoadLevelCheck()
    {
        KrActivityIndicator.StartActivityIndicator(); // until all managers are ready
        Log.Info("[KrSceneLoader]: Start loading main scene");
        Display.FramesPerPicture = FramesPerPicture;
        SceneLoad load = Scenes.Load(mainScene, additive: true);
        while (!load.IsOver)
        {
            Progress = load.Progress / 2;
            yield return null;
        }
        Log.Info("[KrSceneLoader]: Loading of main scene done.");
        while (!KrManagerBase.AllManagersInitialized)
        {
            int ready = KrManagerBase.managerList.Count(static manager => manager && manager.instanceInitialized);
            Progress = 0.5f + 0.5f * ready / Math.Max(1, KrManagerBase.managerList.Count);
            yield return null;
        }
        Display.FramesPerPicture = 1;
        Scenes.Unload(Object.Scene.Name);
    }
}
