using Kr.MachineSystem;
using Kr.Mission;

namespace Kr;

/// <summary>A pad beside a construction site on which the player sets up a tower crane.</summary>
public partial class KrCraneArea
{
    /// <summary>The pad's middle in the mission's own frame.</summary>
    public KrPoint localOffset = KrPoint.cachedIdentity;

    /// <summary>Metres that the crane must reach at least, and that the pad measures along each side.</summary>
    public int workingHeight = 5, baseSize = 7;

    /// <summary>The steps of the mission between which the pad is there.</summary>
    public int spawnSubmissionIndex, clearSubmissionIndex = int.MaxValue;

    /// <summary>Height of what the player taps to open the pad's menu.</summary>
    public float highlightColliderHeight = 2;

    /// <summary>When set, no other crane will do.</summary>
    public KrMachine.MachineID possibleMachineFilter = KrMachine.MachineID.Undefined;

    /// <summary>Its own small location while it is there.</summary>
    public KrLocation? Location { get; private set; }

    /// <summary>The crane that stands on the pad.</summary>
    public KrMachine.MachineData? CurrentMachine { get; private set; }

    public bool Occupied => CurrentMachine is not null;

    public KrPoint CenterPoint { get; private set; }

    public KrMachine.MachineID[] AllowedMachines { get; private set; } = [];

    public bool HasAllowMachines => AllowedMachines.Length > 0;

    public bool CraneAreaInitialized { get; private set; }

    /// <summary>Once for each mission, when it starts or is restored.</summary>
    public void InitData(KrMission mission) { }

    /// <summary>A step of the mission begins or ends. The largest number ends the mission.</summary>
    public void HandleSubmissionChange(int submissionIndex, bool start) { }

    /// <summary>Finds out which cranes of the player may stand here.</summary>
    public void CalculatePossibleMachines() { }

    public bool CheckMachineData(KrMachine.MachineData data) => false;

    /// <summary>Sets up one of the player's cranes, or removes the one that stands here.</summary>
    public void SpawnCrane(KrMachine.MachineID machineId) { }

    /// <summary>Takes a crane that is in the world already. False when it does not fit.</summary>
    public bool AddMachineAsCraneAreaMachine(KrMachine.MachineData data) => false;

    /// <summary>Removes the crane.</summary>
    public void ClearMachine() { }

    /// <summary>Shows or hides the markings on the ground.</summary>
    public void SetupAreaVisuals(bool value) { }
}
