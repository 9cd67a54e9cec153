using Kr.Scene.Terrain;
using Kr.UI;
using Kr.VisualFx;

namespace Kr.Content.Machines;

/// <summary>What turns a tipping body into a bed that is loaded, heaped and emptied over its rear edge.</summary>
internal static class Beds
{
    /// <summary>What the beds of earthmovers take, and those of asphalt trucks. The first is what the player is offered first.</summary>
    private static readonly GroundType[] loose =
        [GroundType.SOIL_CARGO, GroundType.GRAVEL_CARGO, GroundType.SAND_CARGO, GroundType.ASPHALT_OLD_CARGO],
        asphalt = [GroundType.ASPHALT_HOT_CARGO, GroundType.ASPHALT_OLD_CARGO];

    private static readonly KrSoilUnloadParticleComponent.GroundTypeEffects[] effects =
    [
        new(GroundType.SOIL_CARGO, ParticleType.DumperUnloadSoil), new(GroundType.GRAVEL_CARGO, ParticleType.DumperUnloadGravel),
        new(GroundType.SAND_CARGO, ParticleType.DumperUnloadSand), new(GroundType.ASPHALT_HOT_CARGO, ParticleType.DumperUnloadAsphalt),
        new(GroundType.ASPHALT_OLD_CARGO, ParticleType.DumperUnloadAsphalt),
    ];

    /// <summary>
    /// Call it after the part got its joint. The model marks the "Load": its box from the floor to the top of a full load in the middle;
    /// how high that lies at the "LoadRear", "LoadFront" and "LoadSide"; the profile of the "Floor", point by point along or across the
    /// bed; and the "Outlet", the edge over which the load falls.
    /// </summary>
    /// <param name="volume">Cubic metres.</param>
    public static KrBulkCargoComponent Carries(this Rigging rig, string name, uint uid, float volume)
    {
        SceneObject part = rig[name];
        Bounds load = rig.MarksOn(part, "Load").Single().Box;
        var tips = part.Get<KrMovementComponent>()!;
        KrUnloadComponent outlet = AddOutlet(part, tips, rig.MarksOn(part, "Outlet").Single());
        tips.movementBlocker = outlet;
        tips.onUnloadLocationInputOnly = true;
        tips.iconType = KrUIVirtualInput.IconType.Bed_Up_Down;
        part.Add<KrRetractionRules>(slow =>
        {
            slow.machineState = tips.machineState;
            slow.couplingState = tips.couplingState;
            slow.checkComponents = [new(tips, maxSpeed: 12)];
        });
        return part.Add<KrBulkCargoComponent>(bed =>
        {
            bed.machineState = tips.machineState;
            bed.couplingState = tips.couplingState;
            bed.componentOrder = tips.componentOrder + 1;
            bed.componentUID = uid;
            bed.dumperMovementComponent = tips;
            bed.unloadComponents = [outlet];
            bed.canLoadMaterials = MaterialsOf(rig);
            bed.fillAmount = volume;
            bed.minBounds = load.Min with { Y = 0 };
            bed.maxBounds = load.Max with { Y = 0 };
            bed.floor = FloorOf([.. rig.MarksOn(part, "Floor").Select(static point => point.Middle)]);
            bed.maxHeightBack = HeightAt("LoadRear");
            bed.maxHeightFront = HeightAt("LoadFront");
            bed.maxHeightLeft = HeightAt("LoadSide");
            bed.maxHeightRight = HeightAt("LoadSide");
            bed.maxHeightCenter = load.Max.Y;
            bed.limitGeneralMaxHeigt = true; // tipped where nothing takes it, the load piles up before the tailgate
            bed.removeVolumeAreaUpperIndex = new(bed.textureSize.x - 1, 2);
        });

        float HeightAt(string wall) => rig.MarksOn(part, wall).Single().Middle.Y;
    }

    /// <summary>Goes by what the catalogue says that the machine transports.</summary>
    private static GroundType[] MaterialsOf(Rigging rig) =>
        !rig.Does(KrMachineCategory.TransportAsphalt) ? loose
        : rig.Does(KrMachineCategory.TransportSoil) ? [.. loose, GroundType.ASPHALT_HOT_CARGO]
        : asphalt;

    /// <summary>The floor's height at x and z, between the points of its profile.</summary>
    private static Func<float, float, float> FloorOf(Vector3[] profile)
    {
        bool isAcross = MathF.Abs(profile[^1].X - profile[0].X) > MathF.Abs(profile[^1].Z - profile[0].Z);
        Curve heights = Curve.Lines(
            [.. profile.Select(point => (isAcross ? point.X : point.Z, point.Y)).OrderBy(static point => point.Item1)]);
        return (x, z) => heights.Evaluate(isAcross ? x : z);
    }

    private static KrUnloadComponent AddOutlet(SceneObject part, KrMovementComponent tips, Mark opening)
    {
        var edge = new SceneObject("Outlet", part);
        edge.Transform.SetLocalPose(opening.Middle, Turn.Look(-Vector3.UnitZ));
        KrGrainEmitter grains = edge.Add<KrGrainEmitter>(g => g.box = new(opening.Size.X, 0, 0));
        KrSoilUnloadParticleComponent look = edge.Add<KrSoilUnloadParticleComponent>(l =>
        {
            l.machineState = tips.machineState;
            l.couplingState = tips.couplingState;
            l.componentOrder = tips.componentOrder + 2;
            l.groundTypeEffects = effects;
        });
        return edge.Add<KrUnloadComponent>(o =>
        {
            o.machineState = tips.machineState;
            o.couplingState = tips.couplingState;
            o.componentOrder = tips.componentOrder + 2;
            o.componentParticleSystem = grains;
            o.particleFx = look;
        });
    }

    /// <summary>
    /// The gate swings on its upper pins and goes on hanging straight down while the bed tips. Only a shut one is solid: the load must get
    /// past it.
    /// </summary>
    public static void HangTailgate(this Rigging rig, KrMovementComponent bed, float tippingAngle)
    {
        SceneObject gate = rig["Tailgate"];
        gate.Add<KrAlignRotationComponent>(hangs =>
        {
            hangs.machineState = KrMachineState.Drive;
            hangs.componentOrder = 40;
            hangs.movementComponent = bed;
            hangs.state1 = tippingAngle;
        });
        if (!rig.MarksOn(gate, Mark.Solid).Any()) return;
        rig.AddColliders(gate, KrLayer.M_Comp);
        gate.Add<KrSwitchColliderComponent>(shut =>
        {
            shut.machineState = KrMachineState.Always;
            shut.state0Parent = gate;
            shut.movementComponent = bed;
            shut.borderValue = 0.03f;
        });
    }

    /// <summary>The upper arm below the bed hangs on it, and the lower one turns on the frame so that the two still meet.</summary>
    public static void JoinScissors(this Rigging rig, KrMovementComponent bed)
    {
        SceneObject lower = rig["ScissorsLower"], upper = rig["ScissorsUpper"];
        Transform knee = rig.AddAt("ScissorsKnee").Transform;
        lower.Add<KrRotateWithComponent>(arm =>
        {
            arm.machineState = KrMachineState.Drive;
            arm.componentOrder = bed.componentOrder + 1;
            arm.A = upper.Transform;
            arm.B = bed.Transform;
            arm.D = knee;
            arm.SetInitialDirection(flipCBRotation: true); // the knee bends towards the bed's hinge
        });
        upper.Add<KrHydraulicComponent>(arm =>
        {
            arm.machineState = KrMachineState.Drive;
            arm.componentOrder = bed.componentOrder + 2;
            arm.target = knee;
            arm.SetInitialDirection();
        });
    }
}
