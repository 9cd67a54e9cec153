using Kr.MachineSystem;
using Kr.Mission;
using MachineData = Kr.MachineSystem.KrMachine.MachineData;

namespace Kr;

/// <summary>
/// A pad beside a construction site on which the player sets up a tower crane. While the mission plays the steps that need it, the pad is a
/// small location with a menu of its own.
/// </summary>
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

    private KrMission? mission;
    private Vector3[] bounds = [];

    /// <summary>The pad as a location, while it is there.</summary>
    public KrLocation? Location { get; private set; }

    /// <summary>The crane that stands on the pad.</summary>
    public MachineData? CurrentMachine { get; private set; }

    public bool Occupied => CurrentMachine is not null;

    public KrPoint CenterPoint { get; private set; }

    public KrMachine.MachineID[] AllowedMachines { get; private set; } = [];

    public bool HasAllowMachines => AllowedMachines.Length > 0;

    public bool CraneAreaInitialized { get; private set; }

    /// <summary>Once for each mission, when it starts or is restored.</summary>
    public void InitData(KrMission mission)
    {
        if (this.mission) return;
        this.mission = mission;
        Transform frame = mission.Transform;
        CenterPoint = new KrPoint(frame.ToWorldPoint(localOffset.position), frame.Rotation * localOffset.rotation);
        float half = baseSize / 2f;
        Vector3[] corners = [new(half, 0, half), new(half, 0, -half), new(-half, 0, -half), new(-half, 0, half)];
        bounds = Array.ConvertAll(corners, CenterPoint.LocalToWorld);
        clearSubmissionIndex = Math.Min(clearSubmissionIndex, mission.submissions.Count - 1);
        CalculatePossibleMachines();
    }

    /// <summary>A step of the mission begins or ends. The largest number ends the mission.</summary>
    public void HandleSubmissionChange(int submissionIndex, bool start)
    {
        bool isWanted = submissionIndex >= spawnSubmissionIndex && submissionIndex <= clearSubmissionIndex;
        if (start && isWanted && !CraneAreaInitialized) SetUp();
        else if (start && CraneAreaInitialized) FreeHook();
        else if (!start && CraneAreaInitialized && submissionIndex >= clearSubmissionIndex) Remove();
    }

    /// <summary>Finds out which cranes of the player may stand here.</summary>
    public void CalculatePossibleMachines() => AllowedMachines =
    [
        .. KrMachineManager.Instance.AllMachineData.Where(IsPossible).Select(static data => data.machineID),
    ];

    private bool IsPossible(MachineData data)
    {
        bool isWanted = possibleMachineFilter == KrMachine.MachineID.Undefined || possibleMachineFilter == data.machineID;
        return isWanted && data.machineExistence != KrMachineExistence.None && CheckMachineData(data);
    }

    /// <summary>The crane is small enough for the pad, and high enough for the job.</summary>
    public bool CheckMachineData(MachineData data) => data.type == KrMachineType.Stationary && data.BaseSize <= baseSize
        && data.HasMachineCategory(KrMachineCategory.Hook) && data.workingHeight >= workingHeight;
}
