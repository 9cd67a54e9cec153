using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.UI;
using MachineData = Kr.MachineSystem.KrMachine.MachineData;
using static Kr.UI.KrUIHUDHelpController;

namespace Kr;

/// <summary>
/// A pad beside a construction site on which the player sets up a tower crane. While the mission plays the steps that need it, the pad is a
/// small location with a menu of its own.
/// </summary>
public class KrCraneArea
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

    /// <summary>Gives that of a mission of this id, before it has begun: no file of a mission tells of it.</summary>
    public static Func<string, KrCraneArea?> FindFor { get; set; } = static _ => null;

    private KrMission? mission;
    private Vector3[] bounds = [];

    private const string Store = "HomebaseEVO1";

    /// <summary>Widths of the pad between which its markings grow, and how large they are at the wider one.</summary>
    private const float SmallPad = 7, LargePad = 10, LargeMarkings = 1.4f;

    private SceneObject? locationIndicator, craneareaVisual;

    /// <summary>The pad as a location, while it is there.</summary>
    public KrLocation? Location { get; private set; }

    /// <summary>The crane that stands on the pad.</summary>
    public MachineData? CurrentMachine { get; private set; }

    public bool Occupied => CurrentMachine is not null;

    public KrPoint CenterPoint { get; private set; }

    public KrMachine.MachineID[] AllowedMachines { get; private set; } = [];

    [Unused] public bool HasAllowMachines => AllowedMachines.Length > 0;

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
        if (start && IsFor(submissionIndex) && !CraneAreaInitialized) SetUp();
        else if (start || !CraneAreaInitialized) return;
        else if (submissionIndex >= clearSubmissionIndex) Remove();
        else FreeHook();
    }

    /// <summary>The pad is there during this step of the mission.</summary>
    public bool IsFor(int submissionIndex) => submissionIndex >= spawnSubmissionIndex && submissionIndex <= clearSubmissionIndex;

    /// <summary>The pad is there, and stays when this step of the mission ends.</summary>
    public bool IsNeededAfter(int submissionIndex) => CraneAreaInitialized && submissionIndex < clearSubmissionIndex;

    /// <summary>Those of the company's cranes that may stand here, bought or rented.</summary>
    public IEnumerable<MachineData> PossibleMachines => Machines.AllMachineData.Where(crane => crane.IsInCompany && Takes(crane));

    /// <summary>It may stand here, whoever has it.</summary>
    public bool Takes(MachineData crane) =>
        (possibleMachineFilter == KrMachine.MachineID.Undefined || possibleMachineFilter == crane.machineID) && CheckMachineData(crane);

    /// <summary>Finds out which cranes of the player may stand here.</summary>
    public void CalculatePossibleMachines() => AllowedMachines = [.. PossibleMachines.Select(static crane => crane.machineID)];

    /// <summary>The crane is small enough for the pad, and high enough for the job.</summary>
    public bool CheckMachineData(MachineData data) => data.type == KrMachineType.Stationary && data.BaseSize <= baseSize
        && data.HasMachineCategory(KrMachineCategory.Hook) && data.workingHeight >= workingHeight;

    // Cranes come and go.

    private static KrMachineManager Machines => KrMachineManager.Instance;

    /// <summary>Sets up one of the player's cranes, or removes the one that stands here.</summary>
    public void SpawnCrane(KrMachine.MachineID machineId)
    {
        if (Occupied)
        {
            ClearMachine();
            return;
        }
        if (Location is null) return;
        if (Obstacle is { } obstacle)
        {
            KrUIWindowController.ShowMessageWindow(obstacle, 2);
            return;
        }
        CalculatePossibleMachines();
        if (!AllowedMachines.Contains(machineId)) return;
        MachineData crane = Machines.GetMachineData(machineId);
        bool isStored = crane.machineExistence == KrMachineExistence.Stored;
        if (isStored
            && !Machines.SpawnStoredMachine(machineId, Store, overrideMaxMachineCounter: false, instant: true, isTold: false))
            return;
        Place(Machines.GetMachineData(machineId));
        TellItStands(machineId);
    }

    /// <summary>It stands behind the player's back, or so high that he sees its feet only.</summary>
    private static void TellItStands(KrMachine.MachineID crane)
    {
        const float Seconds = 4;
        KrUIWindowController.ShowMessageWindow(KrText.hud_CraneStands.Translate(KrTextManager.GetTranslation(crane)), Seconds);
    }

    /// <summary>Tells the player what is in the way of a crane; null while nothing is.</summary>
    public KrText? Obstacle => Location switch
    {
        { Cargos.Count: > 0 } => KrText.clearCraneAreaCargos,
        { Machines.Count: > 0 } => KrText.clearCraneAreaMachines,
        _ => null,
    };

    /// <summary>Takes a crane that is in the world already. False when it does not fit.</summary>
    public bool AddMachineAsCraneAreaMachine(MachineData data)
    {
        if (!data.IsInstantiated || Occupied || Location is null || Location.Machines.Count > 0 || Location.Cargos.Count > 0) return false;
        CalculatePossibleMachines();
        if (!AllowedMachines.Contains(data.machineID)) return false;
        Place(data);
        return true;
    }

    private void Place(MachineData crane)
    {
        if (!crane.machineInstance) return;
        CurrentMachine = crane;
        crane.machineInstance.SetObject(CenterPoint, SetObjectParams.ClearResetStore, ResetObjectType.SetPosition);
    }

    /// <summary>What the crew builds after a step may stand where the hook hangs: it goes up to the jib before.</summary>
    private void FreeHook()
    {
        if (CurrentMachine is not { machineInstance: var crane } || !crane) return;
        KrHookComponent? hook = crane.GetInChildren<KrHookComponent>();
        if (hook && !hook.HasConnectedCargo) Place(CurrentMachine);
    }

    /// <summary>Metres from the mast of a tower crane to which its trolley comes.</summary>
    public static float ReachOf(KrMachine tower)
    {
        KrMovementComponent trolley = tower.machineComponents.OfType<KrMovementComponent>().First(static part => part.Name == "Trolley");
        float wayLeft = (1 - trolley.state) * (trolley.highLimit - trolley.lowLimit);
        return KrUtil.Distance2d(tower.GetPosition(), trolley.Transform.Position) + wayLeft;
    }

    /// <summary>Removes the crane: a rented one goes back to the dealer, a lent one vanishes, all others go into store.</summary>
    public void ClearMachine()
    {
        if (CurrentMachine is null) return;
        MachineData crane = Machines.GetMachineData(CurrentMachine.machineID);
        CurrentMachine = null;
        if (KrMachineManager.CurrentMachineID == crane.machineID) LeaveCrane(crane.machineID);
        MachineUnloadMode mode = crane.machineExistence switch
        {
            KrMachineExistence.Rented => MachineUnloadMode.Restitute,
            KrMachineExistence.Temporary => MachineUnloadMode.Destroy,
            _ => MachineUnloadMode.Store,
        };
        Machines.UnloadMachine(crane.machineID, mode, out _, KrMachine.UnloadTime.EndOfFrame);
    }

    /// <summary>Back to the machine with which the player began, if it is still there.</summary>
    private void LeaveCrane(KrMachine.MachineID crane)
    {
        KrMachine.MachineID first = mission ? mission.machineActiveOnStart : KrMachine.MachineID.Undefined;
        KrMachine? before = first == KrMachine.MachineID.Undefined || first == crane ? null : Machines.GetMachine(first);
        if (before) Machines.SwitchMachine(before, skipExitCheck: true, skipLoadingscreen: true, null);
        else Machines.SwitchToNextMachine(skipExitCheck: true, skipLoadingscreen: true);
    }

    // The pad itself: a location, something to tap, markings, and firm ground.

    private void SetUp()
    {
        string uid = Guid.NewGuid().ToString();
        Location = KrLocationManager.RegisterLocation(uid, KrLocationType.CraneArea, bounds, [CenterPoint],
            KrLocation.CheckForTypes.Everything, checkForHeight: false, checkHeight: 10, enterOnCompleteOverlap: false);
        locationIndicator = MakeIndicator(uid);
        SetupAreaVisuals(true);
        FirmGround();
        CraneAreaInitialized = true;
        CalculatePossibleMachines();
        // A crane that a saved game has left here.
        CurrentMachine = KrMachineManager.Instance.ActiveMachineData.Find(data =>
            AllowedMachines.Contains(data.machineID) && data.machineInstance
            && Location!.ContainsPosition(data.machineInstance.GetPosition()));
        TellOfMenu();
    }

    /// <summary>Whoever stands on the site is told the key that opens the pad's menu, as long as there is a pad.</summary>
    private static void TellOfMenu()
    {
        KrUIHUDController.RemoveHelpItem(HelpType.LocationMenu);
        if (KrMachineManager.CurrentMachineData is { } data)
            KrUIHUDController.CheckLocationHelpItem(data, HelpType.LocationMenu, KrMenuControllerButtons.A);
    }

    private SceneObject MakeIndicator(string uid)
    {
        var indicator = new SceneObject("CraneArea", mission!.Object) { Layer = (int)KrLayer.ContextMenuTrigger };
        indicator.Transform.SetPose(CenterPoint.position, CenterPoint.rotation);
        indicator.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Size = new Vector3(baseSize, highlightColliderHeight, baseSize);
            box.Center = new Vector3(0, highlightColliderHeight / 2, 0);
        });
        // Without a material, so that it is seen only while the pad is pointed out.
        indicator.Add<MeshRenderer>(shape =>
            shape.Mesh = KrMeshCreator.CubeCenterBottom(baseSize, highlightColliderHeight, baseSize, "CraneArea_" + uid));
        indicator.Add<KrLocationContextMenu>(menu => menu.locationUID = uid).Init();
        return indicator;
    }

    private void Remove()
    {
        ClearMachine();
        if (Location is { } place) KrLocationManager.UnregisterLocation(place.uid);
        Location = null;
        if (locationIndicator) locationIndicator.Destroy();
        locationIndicator = null;
        SetupAreaVisuals(false);
        CraneAreaInitialized = false;
        TellOfMenu();
    }

    /// <summary>Shows or hides the markings on the ground.</summary>
    public void SetupAreaVisuals(bool value)
    {
        if (!value)
        {
            if (craneareaVisual) craneareaVisual.Destroy();
            craneareaVisual = null;
            return;
        }
        if (craneareaVisual || !mission) return;
        craneareaVisual = Resources.Create("CraneAreaFX_Decal", CenterPoint.position, CenterPoint.rotation, mission.Object);
        if (!craneareaVisual) return;
        float share = Math.Clamp((baseSize - SmallPad) / (LargePad - SmallPad), 0, 1);
        craneareaVisual.Transform.LocalScale = new Vector3(float.Lerp(1, LargeMarkings, share));
    }

    /// <summary>A crane needs ground that does not give.</summary>
    private void FirmGround()
    {
        const float Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION;
        KrMath.PolygonExtents(bounds, out Vector3 min, out Vector3 max);
        for (float x = min.X; x < max.X; x += Texel)
            for (float z = min.Z; z < max.Z; z += Texel)
            {
                var place = new Vector3(x, 0, z);
                if (KrMath.PointInPolygon(bounds, place))
                    KrTerrainManager.AddStateAtWorldPosition(place, TerrainDataState.COMPACTED, checkCondition: true);
            }
    }
}
