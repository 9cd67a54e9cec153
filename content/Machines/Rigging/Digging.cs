using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;
using Kr.VisualFx;

namespace Kr.Content.Machines;

/// <summary>What turns a part with an opening into a bucket that digs, carries and tips out.</summary>
internal static class Digging
{
    private static readonly KrSoilUnloadParticleComponent.GroundTypeEffects[] effects =
    [
        new(GroundType.SOIL_CARGO, ParticleType.ShovelUnloadSoilBig), new(GroundType.GRAVEL_CARGO, ParticleType.ShovelUnloadGravelBig),
        new(GroundType.SAND_CARGO, ParticleType.ShovelUnloadSandBig), new(GroundType.ASPHALT_OLD_CARGO, ParticleType.UnloadAsphaltSmall),
    ];

    /// <summary>All in the bucket's own frame.</summary>
    public sealed record Shape
    {
        /// <summary>Cubic metres.</summary>
        public required float Volume { get; init; }

        /// <summary>Where the opening looks when the bucket is to be emptied.</summary>
        public required Vector3 Opening { get; init; }

        /// <summary>Middle of the opening, and its width and depth.</summary>
        public required Vector3 Mouth { get; init; }
        public required Vector2 MouthSize { get; init; }

        /// <summary>The lowest points while it cuts.</summary>
        public required Vector3[] Teeth { get; init; }

        /// <summary>What stands in them, or above them, goes in.</summary>
        public required Bounds[] Inside { get; init; }

        /// <summary>The back on which it can be leant.</summary>
        public required Bounds[] Outside { get; init; }
    }

    /// <summary>Call it after the part got its joint.</summary>
    public static KrDiggingComponent Digs(this Rigging rig, string name, uint uid, Shape shape, Action<KrDiggingComponent> set)
    {
        SceneObject part = rig[name];
        var moves = part.Get<KrMovementComponent>()!;
        KrSoilUnloadParticleComponent look = AddOutlet(part, moves, shape, out KrUnloadComponent outlet);
        KrDiggingComponent made = part.Add<KrDiggingComponent>(bucket =>
        {
            (bucket.machineState, bucket.componentOrder, bucket.componentUID) = (moves.machineState, moves.componentOrder + 1, uid);
            (bucket.fillAmount, bucket.movementComponent, bucket.unloadComponent, bucket.particleFx) = (shape.Volume, moves, outlet, look);
            bucket.meshRenderer = part.Get<MeshRenderer>();
            bucket.firstPoint = Mark(part, "Opening from", shape.Mouth - shape.Opening);
            bucket.secondPoint = Mark(part, "Opening to", shape.Mouth);
            bucket.earthCheckPoints = shape.Teeth;
            (bucket.indicatorRayOffset, bucket.indicatorSize) = (shape.Mouth, shape.MouthSize.X * 0.35f);
            bucket.innerBoundTransforms = Boxes(part, "Inside", shape.Inside);
            bucket.outerBoundTransforms = Boxes(part, "Outside", shape.Outside);
            set(bucket);
        });
        part.ShowFill(made, shape.Opening, shape.Mouth - 0.12f * shape.Opening, shape.MouthSize, depth: 0.6f);
        return made;
    }

    private static KrSoilUnloadParticleComponent AddOutlet(SceneObject part, KrMovementComponent moves, Shape shape, out KrUnloadComponent outlet)
    {
        var mouth = new SceneObject("Outlet", part);
        mouth.Transform.SetLocalPose(shape.Mouth, Turn.Look(shape.Opening, Vector3.UnitZ));
        KrGrainEmitter grains = mouth.Add<KrGrainEmitter>(g => g.box = new(shape.MouthSize.X * 0.7f, shape.MouthSize.Y * 0.5f, 0));
        KrSoilUnloadParticleComponent look = mouth.Add<KrSoilUnloadParticleComponent>(l =>
            (l.machineState, l.componentOrder, l.groundTypeEffects) = (moves.machineState, moves.componentOrder + 2, effects));
        outlet = mouth.Add<KrUnloadComponent>(o =>
            (o.machineState, o.componentOrder, o.componentParticleSystem, o.particleFx) = (moves.machineState, moves.componentOrder + 2, grains, look));
        return look;
    }

    private static Transform Mark(SceneObject part, string name, Vector3 at)
    {
        var mark = new SceneObject(name, part);
        mark.Transform.LocalPosition = at;
        return mark.Transform;
    }

    /// <summary>They only measure: nothing touches them.</summary>
    private static List<BoxCollider> Boxes(SceneObject part, string name, Bounds[] boxes)
    {
        var holder = new SceneObject(name, part);
        return [.. boxes.Select(box => holder.Add<BoxCollider>(b => (b.Enabled, b.Center, b.Size) = (false, box.Center, box.Size)))];
    }
}
