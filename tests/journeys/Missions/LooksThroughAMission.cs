/*
 * Walks through whichever mission the case names, part by part: it waits for the work, takes one
 * picture from above and one of what the player is told, then skips the part. The loop ends once
 * the mission no longer stands at the counted part, and a last picture shows the finished site.
 */
using System.Numerics;
using Kr;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

/// <summary>Pictures of each part of a mission and of what it leaves behind, without the work: for whoever writes missions.</summary>
public sealed class LooksThroughAMission : MissionJourney
{
    public override IEnumerable<string> Cases => AllMissions.Ids;

    public override bool IsLong => true;

    protected override void Play()
    {
        BeginAfterOpeners(20, Case);
        // Read now because the last picture needs them after the mission has ended.
        Vector3 middle = Mission!.Transform.Position;
        Quaternion turn = Mission.Transform.Rotation;
        for (int part = 0; IsAt(Case, part); part++)
        {
            AwaitWork(Case, part);
            if (!IsAt(Case, part)) break;
            Look($"{part + 1} site", middle, turn);
            Pass(1);
            See($"{part + 1} told");
            // A lambda shares the loop's variable and would see it count on; this copy stays at
            // the part being skipped.
            int now = part;
            SkipPart(() => IsAt(Case, now), $"part {part}");
        }
        DismissWindows();
        KrMachineManager.CurrentMachine!.SetToNextGlobalJumpPoint(middle, SetObjectParams.ResetStore); // from afar nothing is seen
        Pass(4);
        Look("finished", middle, turn);
        Check(Company.HasFinishedMission(Case), "the mission has ended");
    }

    /// <summary>From above the street.</summary>
    private void Look(string name, Vector3 middle, Quaternion turn)
    {
        Transform camera = Camera.Main!.Transform;
        KrUIManager.ShowHUD(false);
        camera.Position = middle + Vector3.Transform(new Vector3(9, 11, -20), turn);
        camera.LookAt(middle + new Vector3(0, 1, 0));
        Picture(name);
        KrUIManager.ShowHUD(true);
    }
}
