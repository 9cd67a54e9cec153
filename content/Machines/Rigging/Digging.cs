using System.Numerics;
using Kr.Content.Modelling;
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

    /// <summary>
    /// Call it after the part got its joint. The model marks the bucket's "Mouth", which faces where it is to look for the bucket to be
    /// emptied; each "Tooth", the lowest points while it cuts; what is "Inside" it, where earth goes in, and the back "Outside", on which
    /// it can be leant.
    /// </summary>
    /// <param name="volume">Cubic metres.</param>
    public static KrDiggingComponent Digs(this Rigging rig, string name, uint uid, float volume, Action<KrDiggingComponent> set)
    {
        SceneObject part = rig[name];
        Mark mouth = rig.MarksOn(part, "Mouth").Single();
        var opening = new Vector2(mouth.Size.X, new Vector2(mouth.Size.Y, mouth.Size.Z).Length());
        var moves = part.GetInParents<KrMovementComponent>()!; // of a coupler that carries the bucket
        KrSoilUnloadParticleComponent look = AddOutlet(part, moves, mouth, opening, out KrUnloadComponent outlet);
        KrDiggingComponent made = part.Add<KrDiggingComponent>(bucket =>
        {
            bucket.machineState = moves.machineState;
            bucket.componentOrder = moves.componentOrder + 1;
            bucket.componentUID = uid;
            bucket.fillAmount = volume;
            bucket.movementComponent = moves;
            bucket.unloadComponent = outlet;
            bucket.particleFx = look;
            bucket.meshRenderer = part.Get<MeshRenderer>();
            bucket.firstPoint = Mark(part, "Opening from", mouth.Middle - mouth.Towards);
            bucket.secondPoint = Mark(part, "Opening to", mouth.Middle);
            bucket.earthCheckPoints = [.. rig.MarksOn(part, "Tooth").Select(static tooth => tooth.Middle)];
            bucket.indicatorRayOffset = mouth.Middle;
            bucket.indicatorSize = opening.X * 0.35f;
            bucket.innerBoundTransforms = Boxes(rig, part, "Inside");
            bucket.outerBoundTransforms = Boxes(rig, part, "Outside");
            set(bucket);
        });
        part.ShowFill(made, mouth.Towards, mouth.Middle - 0.12f * mouth.Towards, opening, depth: 0.6f * rig.Size);
        return made;
    }

    private static KrSoilUnloadParticleComponent AddOutlet(SceneObject part, KrMovementComponent moves, Mark opening, Vector2 size,
        out KrUnloadComponent outlet)
    {
        var mouth = new SceneObject("Outlet", part);
        mouth.Transform.SetLocalPose(opening.Middle, Turn.Look(opening.Towards, Vector3.UnitZ));
        KrGrainEmitter grains = mouth.Add<KrGrainEmitter>(g => g.box = new(size.X * 0.7f, size.Y * 0.5f, 0));
        KrSoilUnloadParticleComponent look = mouth.Add<KrSoilUnloadParticleComponent>(l =>
        {
            l.machineState = moves.machineState;
            l.componentOrder = moves.componentOrder + 2;
            l.groundTypeEffects = effects;
        });
        outlet = mouth.Add<KrUnloadComponent>(o =>
        {
            o.machineState = moves.machineState;
            o.componentOrder = moves.componentOrder + 2;
            o.componentParticleSystem = grains;
            o.particleFx = look;
        });
        return look;
    }

    private static Transform Mark(SceneObject part, string name, Vector3 at)
    {
        var mark = new SceneObject(name, part);
        mark.Transform.LocalPosition = at;
        return mark.Transform;
    }

    /// <summary>Boxes that a tool uses to measure what it touches. They stop nothing.</summary>
    private static List<BoxCollider> Boxes(Rigging rig, SceneObject part, string name)
    {
        var holder = new SceneObject(name, part);
        return [.. rig.MarksOn(part, name).Select(box => holder.Add<BoxCollider>(b =>
        {
            b.Enabled = false;
            b.Center = box.Middle;
            b.Size = box.Size;
        }))];
    }
}
