using System.Collections;

namespace Kr.Mission;

/// <summary>Shows a location in its short film, and waits for its end.</summary>
public sealed class KrActionLocationCutScene : KrMissionAction
{
    public string locationUID = "";

    private KrLocation? location;
    private bool isCutSceneDone;

    public override string InfoText => locationUID;

    public override void InitAction()
    {
        location = KrLocationManager.Instance.GetLocation(locationUID);
        isCutSceneDone = false;
    }

    /// <summary>A film that can't be shown now is left out.</summary>
    public override IEnumerator DoAction()
    {
        KrCameraBehaviour? film = location?.CameraBehaviour;
        if (!film || !film.StartCamera(() => isCutSceneDone = true)) yield break;
        while (!isCutSceneDone) yield return null;
    }
}
