/*
 * Chooses, loads and releases the pictures behind and beside a talk. ShowPictures starts three
 * routines; Load notes its path, waits, and shows the sprite if the window is still open.
 * ClearPictures empties the images and then gives back what the list of paths names.
 */
using System.Collections;
using Kr.Mission;
using Kr.VisualFx;

namespace Kr.UI;

// The place and the two heads are loaded only while somebody talks.
public sealed partial class KrUIDialogueWindow
{
    public Image spriteLeftSpeaker = null!, spriteRightSpeaker = null!, textureBackground = null!;

    /// <summary>
    /// Holds one entry for every load begun, so a path asked for twice is released twice.
    /// </summary>
    private readonly List<string> loaded = [];

    private static string FindBackground()
    {
        // Without an effects system it counts as day.
        bool isDay = !KrVisualFxSystem.Instance || KrVisualFxSystem.Instance.IsDayOrNight == KrVisualFxSystem.DayOrNight.Day;
        KrMission? mission = KrMissionManager.CurrentMission;
        bool isTutorial = mission && mission.metaData.missionType == KrMissionType.Tutorial;
        return (isTutorial, isDay) switch
        {
            (true, true) => KrUIHelper.PATH_TUTORIAL_DIALOGUE_BACKGROUND_DAY,
            (true, false) => KrUIHelper.PATH_TUTORIAL_DIALOGUE_BACKGROUND_NIGHT,
            (false, true) => KrUIHelper.PATH_MISSION_DIALOGUE_BACKGROUND_DAY,
            _ => KrUIHelper.PATH_MISSION_DIALOGUE_BACKGROUND_NIGHT,
        };
    }

    private void ShowPictures(string background, string rightSpeaker)
    {
        StartRoutine(Load(textureBackground, background));
        StartRoutine(Load(spriteLeftSpeaker, LeftSpeaker));
        StartRoutine(Load(spriteRightSpeaker, rightSpeaker));
    }

    private IEnumerator Load(Image image, string path)
    {
        if (!Resources.Exists<Sprite>(path)) yield break;
        // Noted before the wait: a talk closed while the sprite is still loading must release it
        // too.
        loaded.Add(path);
        AssetLoad<Sprite> load = Resources.LoadAsync<Sprite>(path);
        yield return load;
        if (!IsOpen) yield break;
        image.Sprite = load.Result;
        // A load without a result leaves the image hidden.
        image.Object.SetActive(load.Result);
    }

    private void ClearPictures()
    {
        foreach (Image image in (Image[])[textureBackground, spriteLeftSpeaker, spriteRightSpeaker])
        {
            image.Sprite = null;
            image.Object.SetActive(false);
        }
        foreach (string path in loaded) Resources.Release<Sprite>(path);
        loaded.Clear();
    }
}
