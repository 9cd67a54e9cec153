using Kr.Localization;
using Kr.Scene.Terrain;
using Kr.UI;
using Kr.VisualFx;

namespace Kr.MachineSystem;

/// <summary>A truck bed, dumper body or hopper. What lies in it is ground of its own, which slides when the bed tips.</summary>
public partial class KrBulkCargoComponent : KrMachineComponent
{
    /// <summary>Degrees by which the bed must have tipped before the load is looked at again.</summary>
    private const float AngleStep = 0.8f;

    /// <summary>Seconds for which an outlet stays open after material was last seen before it.</summary>
    private const double OpenTime = 0.7;

    /// <summary>Share of a full bed that sticks to it after tipping, and falls off when it comes down.</summary>
    private const float Crumbs = 0.035f;

    /// <summary>Degrees below which the bed is down for good.</summary>
    private const float Down = 2;

    /// <summary>The part that tips the bed. Without one it is always open.</summary>
    public KrMovementComponent? dumperMovementComponent;

    /// <summary>The outlets from left to right.</summary>
    public KrUnloadComponent[] unloadComponents = [];

    /// <summary>The floor. The load lies on the layers above it.</summary>
    public KrTerrain? terrain;

    /// <summary>Degrees below which the bed counts as down, and nothing leaves it.</summary>
    public float unlockAngle = 15;

    public float tiltAngleFlowMultiplier = 5;

    /// <summary>Less in a hopper that takes more than its size.</summary>
    public float tonnesOfCubicMetre = KrLoadWeight.OfLooseEarth;

    /// <summary>The load stays where it is when the ground has come this near to the outlet: metres below it are negative.</summary>
    public float unloaderGroundHeightOffset = -0.1f;

    /// <summary>Above 1 the load stands steeper before it slides.</summary>
    public float flowModficationFactor = 1;

    /// <summary>The ground is too near, whoever is to take the load is full, or the ground does not take it.</summary>
    public bool lockFlowByTerrainHeight, lockFlowByFillstate, lockFlowByUndiggable;

    /// <summary>The bed is down.</summary>
    public bool locked = true;

    private readonly Dictionary<KrUnloadComponent, double> componentUnloadMap = [];
    private float lastMovementComponentAngle, felt;
    private bool wasTipped;

    private readonly Refusals refusals = new();
    private float heldState;
    private double heldSince;
    private KrSteamParticles? steamEffect;

    public bool LockFlow => lockFlowByTerrainHeight || lockFlowByFillstate;

    [Unused] public KrTerrain? Terrain => terrain;

    /// <summary>Degrees by which the bed is tipped.</summary>
    public float TiltAngle => dumperMovementComponent ? dumperMovementComponent.Angle : 0;

    internal bool IsUp => TiltAngle > Down;

    /// <summary>The middle of the floor, in the world.</summary>
    public Vector3 Middle => Transform.ToWorldPoint((minBounds + maxBounds) / 2);

    public override void InitComponent()
    {
        foreach (KrUnloadComponent outlet in unloadComponents) componentUnloadMap[outlet] = 0;
        CreateTerrain();
        foreach (KrUnloadComponent outlet in unloadComponents) outlet.SetFillStateProvider(this);
    }

    public override void UpdateComponent()
    {
        float angle = TiltAngle;
        locked = dumperMovementComponent && angle < unlockAngle;
        if (locked) lockFlowByFillstate = false;
        else if (dumperMovementComponent) wasTipped = true; // a paver's hopper never tips
        if (wasTipped && angle < Down) ShakeOut();
        if (MathF.Abs(angle - lastMovementComponentAngle) > AngleStep)
        {
            lockFlowByFillstate = false;
            terrain!.UpdateVehicleTerrain(this);
            lastMovementComponentAngle = angle;
        }
        bool isLoaded = InUse;
        Weigh();
        if (dumperMovementComponent && machine.IsActive) TellWhatHoldsIt(dumperMovementComponent);
        if (!locked && isLoaded) FindMaterialAtOutlets();
        if (unloadComponents.Length > 0) lockFlowByTerrainHeight = IsGroundNear(unloadComponents[0].Transform.Position);
        foreach ((KrUnloadComponent outlet, double openUntil) in componentUnloadMap) outlet.Unload(isLoaded && openUntil > Clock.Now);
        Steam(isLoaded && ContainedMaterial == GroundType.ASPHALT_HOT_CARGO);
    }

    /// <summary>A bed that hangs on a heap or a wall doesn't come down, however long its driver pulls the lever.</summary>
    private void TellWhatHoldsIt(KrMovementComponent tips)
    {
        const float Patience = 1.5f, LeastWay = 0.005f;
        float state = tips.state;
        if (tips.Push >= 0 || tips.Angle < Down || MathF.Abs(state - heldState) > LeastWay)
        {
            heldState = state;
            heldSince = Clock.Now;
        }
        else if (Clock.Now - heldSince > Patience) refusals.Tell(KrText.hud_BedHeld);
    }

    /// <summary>The player sees nothing of what still sticks to the bed, yet no cargo could be loaded.</summary>
    private void ShakeOut()
    {
        wasTipped = false;
        if (InUse && FillState < Crumbs) ClearCargo(refreshFillstate: true);
    }

    private void Weigh()
    {
        float tonnes = (float)CurrentFillAmount * tonnesOfCubicMetre;
        if (tonnes == felt) return;
        felt = tonnes;
        KrLoadWeight.Set(this, tonnes, Middle);
    }

    /// <summary>The faster the machine, the sooner its clouds are blown away.</summary>
    private void Steam(bool isHot)
    {
        if (isHot && !steamEffect)
        {
            steamEffect = Object.Add<KrSteamParticles>();
            steamEffect.SetEffectSize(minBounds, maxBounds, maxHeightFront);
        }
        if (!steamEffect) return;
        steamEffect.Play();
        steamEffect.SetLifeTimeMultiplier(Math.Clamp(1 - (machine.CurrentSpeed - 20), 0.2f, 1));
        if (isHot) return;
        steamEffect.Stop();
        steamEffect = null;
    }

    /// <summary>While the machine is off.</summary>
    public override void OnUpdate() => UpdateComponent();

    public override void OnMachineStateChange(KrMachineState lastState, KrMachineState newState)
    {
        base.OnMachineStateChange(lastState, newState);
        if ((newState & KrMachineState.Off) != 0) RegisterForUpdate(KrMachineManager.Instance);
        else if ((newState & KrMachineState.Active) != 0) UnregisterFromUpdate();
    }

    public override void OnSelfDestruct()
    {
        KrUIManager.UnregisterFillState(this);
        UnregisterFromUpdate();
        if (!terrain) return;
        if (KrTerrainManager.Instance) KrTerrainManager.Instance.UnRegisterDynamicTerrain(terrain);
        terrain.Unload(true);
    }

    private bool IsGroundNear(Vector3 outlet) =>
        KrTerrainManager.GetTerrainHeightAtPosition(outlet) >= outlet.Y + unloaderGroundHeightOffset;

    private void FindMaterialAtOutlets()
    {
        KrTerrain load = terrain!.TopTerrain;
        var (from, to) = RemovalArea;
        int columns = (textureSize.x - 2) / Math.Max(1, unloadComponents.Length);
        for (int y = from.y; y < to.y; y++)
            for (int x = from.x; x < to.x; x++)
            {
                int outlet = x / columns;
                if (outlet < unloadComponents.Length && load.GetNonRecoursiveHeightAtIndex(x, y) > 0)
                    componentUnloadMap[unloadComponents[outlet]] = Clock.Now + OpenTime;
            }
    }
}
