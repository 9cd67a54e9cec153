using Kr.Scene.Terrain;
using Kr.VisualFx;

namespace Kr.Content.Machines;

/// <summary>What turns a part with an opening into a bucket that digs, carries and tips out.</summary>
internal static class Digging
{
    /// <summary>Metres: up to which a bucket's mouth is narrow, and from which it is wide.</summary>
    private const float Narrow = 0.8f, Wide = 1.6f;

    /// <summary>Texels: from a narrow stream, even a small bucketful leaves a heap that one sees, on the ground as in a truck.</summary>
    private const int HeapOfGrain = 5;

    /// <summary>How each material falls out of a narrow, a usual and a wide bucket.</summary>
    private static readonly (GroundType Material, ParticleType Small, ParticleType Usual, ParticleType Large)[] streams =
    [
        (GroundType.SOIL_CARGO, ParticleType.ShovelUnloadSoilSmall, ParticleType.ShovelUnloadSoilBig, ParticleType.DumperUnloadSoil),
        (GroundType.GRAVEL_CARGO, ParticleType.ShovelUnloadGravelSmall, ParticleType.ShovelUnloadGravelBig,
            ParticleType.DumperUnloadGravel),
        (GroundType.SAND_CARGO, ParticleType.ShovelUnloadSandSmall, ParticleType.ShovelUnloadSandBig, ParticleType.DumperUnloadSand),
        (GroundType.ASPHALT_OLD_CARGO, ParticleType.UnloadAsphaltSmall, ParticleType.UnloadAsphaltDumperSmall,
            ParticleType.DumperUnloadAsphalt),
    ];

    /// <summary>A bucket on an arm cuts an even layer, and the earth holds it back steadily.</summary>
    /// <param name="size">As a share of a big excavator's bucket: the larger it is, the deeper go its teeth.</param>
    public static void Bucket(KrDiggingComponent part, float size)
    {
        part.enableEarthMove = true;
        part.maxHeightChange = 0.1f;
        part.slowDownForAndBackMovement = false;
        part.slowDownInEarth = false;
        part.resistance = 0.05f;
        part.deepestCut = 0.5f * size;
    }

    /// <summary>
    /// Call it after the part got its joint. The model marks the bucket's "Mouth", which faces where it is to look for the bucket to be
    /// emptied; each "Tooth", the lowest points while it cuts; what is "Inside" it, where earth goes in, and the back "Outside", on which
    /// it can be leant.
    /// </summary>
    /// <param name="volume">Cubic metres.</param>
    public static KrDiggingComponent Digs(this Rigging rig, string name, uint uid, float volume, Action<KrDiggingComponent> set)
    {
        SceneObject part = rig[name];
        var moves = part.GetInParents<KrMovementComponent>()!; // of a coupler that carries the bucket
        return MakeBucket(rig.Model, part, (moves.machineState, moves.componentOrder + 1, uid), volume, depth: 0.6f * rig.Size, bucket =>
        {
            bucket.movementComponent = moves;
            set(bucket);
        });
    }

    /// <summary>The same for a bucket that hangs on no machine yet: whatever takes it will move it.</summary>
    /// <param name="work">The states in which it digs, its place in the order of parts, and its number in saved games.</param>
    /// <param name="depth">Metres from the mouth to where a little earth lies.</param>
    public static KrDiggingComponent MakeBucket(ModelRig model, SceneObject part, (KrMachineState States, int Order, uint Uid) work,
        float volume, float depth, Action<KrDiggingComponent> set)
    {
        Mark mouth = model.MarksOn(part, "Mouth").Single();
        var opening = new Vector2(mouth.Size.X, new Vector2(mouth.Size.Y, mouth.Size.Z).Length());
        KrUnloadComponent outlet = AddOutlet(part, (work.States, work.Order + 1), mouth, opening);
        KrDiggingComponent made = part.Add<KrDiggingComponent>(bucket =>
        {
            bucket.machineState = work.States;
            bucket.componentOrder = work.Order;
            bucket.componentUID = work.Uid;
            bucket.fillAmount = volume;
            bucket.unloadComponent = outlet;
            bucket.particleFx = outlet.particleFx;
            bucket.meshRenderer = part.Get<MeshRenderer>();
            bucket.firstPoint = Mark(part, "Opening from", mouth.Middle - mouth.Towards);
            bucket.secondPoint = Mark(part, "Opening to", mouth.Middle);
            bucket.earthCheckPoints = [.. model.MarksOn(part, "Tooth").Select(static tooth => tooth.Middle)];
            bucket.indicatorRayOffset = mouth.Middle;
            bucket.indicatorSize = opening.X * 0.35f;
            bucket.innerBoundTransforms = Boxes(model, part, "Inside");
            bucket.outerBoundTransforms = Boxes(model, part, "Outside");
            set(bucket);
        });
        part.ShowFill(made, mouth.Towards, mouth.Middle - 0.12f * mouth.Towards, opening, depth);
        return made;
    }

    private static KrUnloadComponent AddOutlet(SceneObject part, (KrMachineState States, int Order) work, Mark opening, Vector2 size)
    {
        var mouth = new SceneObject("Outlet", part);
        mouth.Transform.SetLocalPose(opening.Middle, Turn.Look(opening.Towards, Vector3.UnitZ));
        KrUnloadComponent made = AddUnloading(mouth, new(size.X * 0.4f, size.Y * 0.5f, 0), work, StreamsOf(size.X));
        made.spread = HeapOfGrain;
        return made;
    }

    private static KrSoilUnloadParticleComponent.GroundTypeEffects[] StreamsOf(float width) =>
        [.. streams.Select(stream => new KrSoilUnloadParticleComponent.GroundTypeEffects(stream.Material,
            width < Narrow ? stream.Small : width < Wide ? stream.Usual : stream.Large))];

    /// <summary>Lets what a tool holds fall out of a box round the place.</summary>
    internal static KrUnloadComponent AddUnloading(SceneObject place, Vector3 box, (KrMachineState States, int Order) work,
        KrSoilUnloadParticleComponent.GroundTypeEffects[] looks)
    {
        KrGrainEmitter grains = place.Add<KrGrainEmitter>(g => g.box = box);
        KrSoilUnloadParticleComponent look = place.Add<KrSoilUnloadParticleComponent>(l =>
        {
            l.machineState = work.States;
            l.componentOrder = work.Order;
            l.groundTypeEffects = looks;
        });
        return place.Add<KrUnloadComponent>(o =>
        {
            o.machineState = work.States;
            o.componentOrder = work.Order;
            o.componentParticleSystem = grains;
            o.particleFx = look;
        });
    }

    private static Transform Mark(SceneObject part, string name, Vector3 at)
    {
        var mark = new SceneObject(name, part);
        mark.Transform.LocalPosition = at;
        return mark.Transform;
    }

    /// <summary>Boxes that a tool uses to measure what it touches. They stop nothing.</summary>
    private static List<BoxCollider> Boxes(ModelRig model, SceneObject part, string name)
    {
        var holder = new SceneObject(name, part);
        return [.. model.MarksOn(part, name).Select(box => holder.Add<BoxCollider>(b =>
        {
            b.Enabled = false;
            b.Center = box.Middle;
            b.Size = box.Size;
        }))];
    }
}
