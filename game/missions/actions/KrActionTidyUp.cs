using System.Collections;

namespace Kr.Mission;

/// <summary>
/// The work is done: fence, cabins, the markings for a crane and dug earth give way to the land that was there before, so that the last
/// flight shows what has been built as it will stay. Nothing that needs the site's ground may come behind it.
/// </summary>
public sealed class KrActionTidyUp : KrMissionAction
{
    public override IEnumerator DoAction()
    {
        if (Mission.site) Mission.site.TidyUp();
        if (Mission.hasCraneArea) Mission.craneArea.SetupAreaVisuals(false);
        ShowBorder(false);
        yield break;
    }

    public override void OnMissionEnd(KrMissionOperation operation)
    {
        if (operation != KrMissionOperation.FinishMission) ShowBorder(true);
    }

    private void ShowBorder(bool isShown)
    {
        if (KrLocationManager.Instance) KrLocationManager.Instance.ShowBarriers(Mission.metaData.unlockedEvoStage, isShown);
    }

    /// <summary>A mission that goes on has been given its fence and its ground again.</summary>
    public override IEnumerator OnRestore() => DoAction();
}
