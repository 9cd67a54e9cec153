using System.Collections;
using Kr.MachineSystem;
using Kr.VisualFx;

namespace Kr.Mission;

public partial class KrMission
{
    /// <summary>Metres above the site from which machines are looked for.</summary>
    private const float SEARCH_HEIGHT = 20;

    /// <summary>Moves away what stands on the site. Machines go to the free place that is nearest to the position.</summary>
    /// <param name="removeMissionCargos">The cargo of this mission goes, too.</param>
    public IEnumerator ClearSite(Vector3 position, bool removeMissionCargos, bool isMissionEnd)
    {
        if (hasCraneArea) craneArea.ClearMachine();
        if (location is { } place)
            foreach (KrMachine.MachineData machine in place.Machines.ToArray())
                if (machine is { IsInstantiated: true, machineInstance: { } instance }) MoveAway(instance, position);
        yield return null;
        yield return null;

        var area = new Vector3(metaData.xLength, 0, metaData.zLength);
        List<KrMachine> left = KrPositionManager.Instance.GetMachinesInArea(
            Transform.Position, Transform.Rotation, area, Vector3.Zero, SEARCH_HEIGHT, SEARCH_HEIGHT,
            KrPositionManager.SweepTestParams.None, KrLayer.Default);
        ClearSkidMarks();
        foreach (KrMachine machine in left) MoveAway(machine, position);
    }

    private static void MoveAway(KrMachine machine, Vector3 position)
    {
        if (!machine.IsInTransportMode) machine.SetToNextGlobalJumpPoint(position, SetObjectParams.ResetStore);
    }

    private void ClearSkidMarks()
    {
        if (!site || KrVisualFxSystem.Instance.SkidMarkManager is not { } marks) return;
        bool isTurned = site.SiteRotation % 180 != 0;
        Vector2 half = (isTurned ? new Vector2(site.zLength, site.xLength) : new Vector2(site.xLength, site.zLength)) / 2;
        var middle = new Vector2(site.Transform.Position.X, site.Transform.Position.Z);
        marks.ClearSkidMarksInArea(middle - half, middle + half);
    }
}
