using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;
using Kr.VisualFx;

namespace Kr.Content.Machines;

/// <summary>What turns a tipping body into a bed that is loaded, heaped and emptied over its rear edge.</summary>
internal static class Beds
{
    private static readonly GroundType[] materials =
        [GroundType.SOIL_CARGO, GroundType.GRAVEL_CARGO, GroundType.SAND_CARGO, GroundType.ASPHALT_HOT_CARGO, GroundType.ASPHALT_OLD_CARGO];

    private static readonly KrSoilUnloadParticleComponent.GroundTypeEffects[] effects =
    [
        new(GroundType.SOIL_CARGO, ParticleType.DumperUnloadSoil), new(GroundType.GRAVEL_CARGO, ParticleType.DumperUnloadGravel),
        new(GroundType.SAND_CARGO, ParticleType.DumperUnloadSand), new(GroundType.ASPHALT_HOT_CARGO, ParticleType.DumperUnloadAsphalt),
        new(GroundType.ASPHALT_OLD_CARGO, ParticleType.DumperUnloadAsphalt),
    ];

    /// <summary>All in the body's own frame, in metres.</summary>
    public sealed record Shape
    {
        /// <summary>Cubic metres.</summary>
        public required float Volume { get; init; }

        /// <summary>Corners of the load on the floor: left rear and right front.</summary>
        public required Vector3 From { get; init; }
        public required Vector3 To { get; init; }

        /// <summary>Height of the floor at x and z.</summary>
        public required Func<float, float, float> Floor { get; init; }

        /// <summary>How high a full load lies at each wall and in the middle.</summary>
        public required float Rear { get; init; }
        public required float Front { get; init; }
        public required float Sides { get; init; }
        public required float Middle { get; init; }

        /// <summary>Where the load falls over the edge, and over what width.</summary>
        public required Vector3 Edge { get; init; }
        public required float EdgeWidth { get; init; }
    }

    /// <summary>Call it after the part got its joint.</summary>
    public static KrBulkCargoComponent Carries(this Rigging rig, string name, uint uid, Shape shape)
    {
        SceneObject part = rig[name];
        var tips = part.Get<KrMovementComponent>()!;
        KrUnloadComponent outlet = AddOutlet(part, tips, shape);
        (tips.movementBlocker, tips.onUnloadLocationInputOnly) = (outlet, true);
        part.Add<KrRetractionRules>(slow => (slow.machineState, slow.couplingState, slow.checkComponents) = (tips.machineState, tips.couplingState, [new(tips, maxSpeed: 12)]));
        return part.Add<KrBulkCargoComponent>(bed =>
        {
            (bed.machineState, bed.couplingState, bed.componentOrder, bed.componentUID) = (tips.machineState, tips.couplingState, tips.componentOrder + 1, uid);
            (bed.dumperMovementComponent, bed.unloadComponents, bed.canLoadMaterials, bed.fillAmount) = (tips, [outlet], materials, shape.Volume);
            (bed.minBounds, bed.maxBounds, bed.floor) = (shape.From, shape.To, shape.Floor);
            (bed.maxHeightBack, bed.maxHeightFront, bed.maxHeightLeft, bed.maxHeightRight, bed.maxHeightCenter) =
                (shape.Rear, shape.Front, shape.Sides, shape.Sides, shape.Middle);
            bed.removeVolumeAreaUpperIndex = new(bed.textureSize.x - 1, 2);
        });
    }

    private static KrUnloadComponent AddOutlet(SceneObject part, KrMovementComponent tips, Shape shape)
    {
        var edge = new SceneObject("Outlet", part);
        edge.Transform.SetLocalPose(shape.Edge, Turn.Look(-Vector3.UnitZ));
        KrGrainEmitter grains = edge.Add<KrGrainEmitter>(g => g.box = new(shape.EdgeWidth, 0, 0));
        KrSoilUnloadParticleComponent look = edge.Add<KrSoilUnloadParticleComponent>(l =>
            (l.machineState, l.couplingState, l.componentOrder, l.groundTypeEffects) = (tips.machineState, tips.couplingState, tips.componentOrder + 2, effects));
        return edge.Add<KrUnloadComponent>(o => (o.machineState, o.couplingState, o.componentOrder, o.componentParticleSystem, o.particleFx) =
            (tips.machineState, tips.couplingState, tips.componentOrder + 2, grains, look));
    }
}
