using System.Collections;
using Kr.MachineSystem;
using Kr.VisualFx;

namespace Kr.Mission;

public partial class KrMission
{
    /// <summary>Metres above the site from which machines are looked for.</summary>
    private const float SearchHeight = 20;

    /// <summary>The machines of the last clearing, each with the middle of the place where it stood.</summary>
    internal List<(KrMachine Machine, KrPoint Place)> SentAway { get; } = [];

    /// <summary>Whoever skips a step has its site cleared as often as the step wants it, all at the same time.</summary>
    private int clearings;

    internal bool IsBeingCleared => clearings > 0;

    /// <summary>
    /// Moves away what stands on the site. Machines go to the free place that is nearest to the position; a tower crane stays on its pad
    /// while the mission goes on there.
    /// </summary>
    /// <param name="removeMissionCargos">The cargo of this mission goes, too.</param>
    public IEnumerator ClearSite(Vector3 position, bool removeMissionCargos, bool isMissionEnd)
    {
        if (!IsBeingCleared) SentAway.Clear();
        clearings++;
        try
        {
            yield return Clear(position, removeMissionCargos, isMissionEnd);
        }
        finally
        {
            clearings--;
        }
    }

    private IEnumerator Clear(Vector3 position, bool removeMissionCargos, bool isMissionEnd)
    {
        int done = activeSubmission ? activeSubmission.LastStepDone : CurrentSubmissionIndex;
        if (hasCraneArea && (isMissionEnd || !craneArea.IsNeededAfter(done))) craneArea.ClearMachine();
        if (location is { } place)
            foreach (KrMachine.MachineData machine in place.Machines.ToArray())
                if (machine.IsInstantiated && !IsOnPad(machine)) MoveAway(machine.machineInstance!, position);
        yield return null;
        yield return null;

        var area = new Vector3(metaData.xLength, 0, metaData.zLength);
        List<KrMachine> left = KrPositionManager.Instance.GetMachinesInArea(
            Transform.Position, Transform.Rotation, area, Vector3.Zero, SearchHeight, SearchHeight,
            KrPositionManager.SweepTestParams.None, KrLayer.Default);
        ClearSkidMarks();
        foreach (KrMachine machine in left) if (!IsOnPad(machine.data)) MoveAway(machine, position);
        foreach (KrCargoManager.CargoRef cargo in location?.Cargos.ToArray() ?? []) Clear(cargo, removeMissionCargos, isMissionEnd);
    }

    private void Clear(KrCargoManager.CargoRef cargo, bool removeMissionCargos, bool isMissionEnd)
    {
        KrCargoPersistence piece = cargo.data;
        if (piece.isMissionObject && piece.missionID == metaData.missionID)
        {
            if (!removeMissionCargos) return;
            Log.Info("[Mission][ClearSite]: Cargo object of mission is left on site. Destroying it. " + piece.cargoID);
            KrCargoManager.Instance.DestroyCargoObject(piece.cargoUID);
        }
        else if (cargo.IsFree && piece.isMissionObject)
        {
            Log.Info("[Mission][ClearSite]: Found cargo object of other mission. Set it to homebase. This should not happen. ID: "
                + piece.cargoID);
            if (!cargo.ResetToLocation(KrLocationManager.GetHomebaseID(EvoStage)))
                Log.Error("[Mission][ClearSite]: No free point for cargo reset in homebase.");
        }
        else if (cargo.IsFree && (isMissionEnd || !cargo.ResetToLocation(location))) KrCargoManager.Instance.StoreCargo(cargo);
    }

    private bool IsOnPad(KrMachine.MachineData machine) => hasCraneArea && craneArea.CurrentMachine == machine;

    private void MoveAway(KrMachine machine, Vector3 position)
    {
        if (machine.IsInTransportMode) return;
        SentAway.Add((machine, KrRoomForWork.MiddleOf(machine)));
        machine.SetToNextGlobalJumpPoint(position, SetObjectParams.ResetStore);
    }

    private void ClearSkidMarks()
    {
        if (!site || KrVisualFxSystem.Instance.SkidMarkManager is not { } marks) return;
        Rect area = site.TopViewBounds;
        marks.ClearSkidMarksInArea(area.Position, area.Position + area.Size);
    }
}
