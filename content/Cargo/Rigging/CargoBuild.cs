using System.Collections.Concurrent;
using Kr.Content.Machines;

namespace Kr.Content.Cargo;

/// <summary>Makes a piece of cargo of its model: what is seen, what is solid, and where hooks and forks take it.</summary>
public sealed class CargoBuild
{
    /// <summary>Metres that the box by which others find a piece keeps from the sides, so that neighbours do not find each other.</summary>
    private const float Inset = 0.03f;

    /// <summary>Pieces longer than this lie across the forks.</summary>
    private const float LongestAlongForks = 1.3f;

    /// <summary>The ropes of a hook end so far from the corners.</summary>
    private const float RopeInset = 0.05f;
    private const float ModelReach = 50;

    /// <summary>Where slings hold on to each kind: to look through a whole mesh for every copy takes too long.</summary>
    private static readonly ConcurrentDictionary<string, Vector3[]> slings = [];

    private readonly Good good;
    private readonly Vector3 size;
    private readonly SceneObject root;
    private readonly KrCargoObject cargo;
    private readonly MeshRenderer? look;

    private CargoBuild(Good good)
    {
        this.good = good;
        size = CargoCatalogue.SizeOf(good);
        root = new SceneObject(good.Id) { Layer = (int)KrLayer.CargoTrigger };
        BoxCollider whole = root.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Center = new Vector3(0, size.Y / 2, 0);
            box.Size = new Vector3(size.X - 2 * Inset, size.Y, size.Z - 2 * Inset);
        });
        look = AddModel();
        AddSolids();
        cargo = root.Add<KrCargoObject>(piece =>
        {
            piece.cargoTrigger = whole;
            piece.mainMeshFilter = look;
            piece.fixationVisuals = AddStraps();
            Describe(piece);
        });
    }

    public static SceneObject Make(Good good)
    {
        var build = new CargoBuild(good);
        good.Extras?.Invoke(build);
        foreach (MeshRenderer part in build.root.GetAllInChildren<MeshRenderer>(includeInactive: true))
            part.IsCarried = part.CarriesThings = true; // flaps never fade by themselves
        return build.root;
    }

    /// <summary>Other cargo can be put into it, at places in its own frame.</summary>
    public void HoldsCargo(KrMachineCategoryRank ranks, Vector3[] places)
    {
        KrCargoFrameComponent rack = root.Add<KrCargoFrameComponent>(frame =>
        {
            frame.initOrder = KrBehaviour.InitOrder.Awake;
            frame.cargoRank = ranks;
            frame.snapPoints = places;
        });
        // Its posts keep a piece from coming down between them: it finds what hangs just above them.
        var above = new SceneObject("Above", root) { Layer = (int)KrLayer.MachineTrigger };
        above.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Center = new Vector3(0, size.Y + 0.4f, 0);
            box.Size = new Vector3(size.X, 0.8f, size.Z * 0.8f);
        });
        above.Add<KrCargoFrameTrigger>(trigger => trigger.frame = rack);
    }

    /// <summary>A long piece hangs upright from one end.</summary>
    public void HangsByItsEnd()
    {
        float end = size.Z / 2, radius = size.X / 2 - RopeInset;
        cargo.userCustomCargoJointOffset = true;
        cargo.customCargoJointOffset = new Vector3(0, size.Y / 2, end);
        cargo.triggerOffset = new Vector3(0, size.Y / 2, end + 0.5f);
        cargo.connectionPoints = [.. new[] { -1, 1 }.SelectMany(side => new[] { new Vector3(side * radius, size.Y / 2, end),
            new Vector3(0, size.Y / 2 + side * radius, end) })];
    }

    /// <summary>Concrete can be poured into it and out of it.</summary>
    /// <param name="mouth">Width of the opening, which is <paramref name="rim"/> metres above the ground.</param>
    public void HoldsConcrete(float cubicMetres, float mouth, float rim)
    {
        const float Outlet = 0.3f; // width of the flap and its height above the ground
        var holder = new SceneObject("Concrete", root);
        holder.Add<Body>(static body => body.IsKinematic = true);
        holder.Add<BoxCollider>(box =>
        {
            const float Deep = 0.6f; // shares of the mouth; a mixer's chute throws the concrete a foot beyond its end
            const float Wide = 0.85f;
            box.Size = new Vector3(Wide, Deep, Wide) * mouth;
            box.Center = new Vector3(0, rim - box.Size.Y / 2, 0);
        });
        KrConcreteGathererComponent concrete = holder.Add<KrConcreteGathererComponent>(part =>
        {
            part.machineState = KrMachineState.Always;
            part.componentUID = NumberOf(KrMachineManager.KrAttachedComponentUID.ConcreteBucket01_ConcreteGatherer);
            part.maxFillAmount = cubicMetres;
            part.isCargoGatherer = true;
        });
        holder.ShowFill(concrete, Vector3.UnitY, new Vector3(0, rim, 0), new Vector2(mouth), rim - Outlet);
        KrFillPlaneComponent surface = holder.GetInChildren<KrFillPlaneComponent>(includeInactive: true)!;
        surface.scaleXCurve = Curve.Linear(0, Outlet / 2, 1, mouth);
        surface.scaleZCurve = surface.scaleXCurve;
        AddFlap(concrete, Outlet);
    }

    /// <summary>The concrete falls straight down out of it.</summary>
    private void AddFlap(KrConcreteGathererComponent concrete, float height)
    {
        const float Speed = 1;
        var flap = new SceneObject("Flap", root);
        flap.Transform.SetLocalPose(new(0, height - 0.08f, 0), Turn.Look(-Vector3.UnitY, Vector3.UnitZ));
        var below = new SceneObject("Below", flap);
        below.Transform.Position = root.Transform.ToWorldPoint(new(0, -0.05f, 0));
        uint number = NumberOf(KrMachineManager.KrAttachedComponentUID.ConcreteBucket01_ConcretePouring);
        KrConcretePouringComponent opening = concrete.AddConcreteOutlet(flap, number, Speed, height * 0.6f, outlet =>
        {
            outlet.machineState = KrMachineState.Active; // it shuts when the crane is left
            outlet.raycastTransform = below.Transform;
        });
        BucketFlap.Add(root, height - 0.06f, opening);
    }

    private static uint NumberOf(KrMachineManager.KrAttachedComponentUID part) => KrMachineManager.attachedMachineComponentUIDs[part];

    private void Describe(KrCargoObject piece)
    {
        piece.cargoID = good.Id;
        piece.data = CargoCatalogue.EntryOf(good);
        piece.mass = good.Tonnes;
        piece.soundMaterial = good.Sound;
        piece.forkOffset = PlaceOnForks();
        piece.connectionPoints = slings.GetOrAdd(good.Id, _ => FindSlings());
        piece.triggerOffset = new Vector3(0, size.Y + HookHeight(), 0);
        piece.triggerSize = new Vector3(0.8f);
        if (good.IsUpright) piece.centerOfMass = new Vector3(0, 0.2f, 0);
    }

    /// <summary>Long pieces hang on long ropes.</summary>
    private float HookHeight() => Math.Clamp(0.25f * MathF.Max(size.X, size.Z), 0.5f, 2.5f);

    private KrPoint PlaceOnForks() => size.Z > LongestAlongForks
        ? new KrPoint(new Vector3(0, 0, size.X / 2), Turn.Euler(0, 90, 0))
        : new KrPoint(new Vector3(0, 0, size.Z / 2), Quaternion.Identity);

    private Vector3[] FindSlings() => [.. RopeEnds().Select(end => look ? Slings.FindNearest(look!.Mesh!, end) : end)];

    /// <summary>Four at the corners of the top; where a piece is narrow two or one. Few pieces fill their corners.</summary>
    private Vector3[] RopeEnds()
    {
        const float Narrow = 0.6f;
        if (good.Lug is { } lug)
        {
            Vector3 one = Vector3.Abs(GameAxes.Turned(Form.V(lug)));
            return [one, one with { X = -one.X }, one with { Z = -one.Z }, new(-one.X, one.Y, -one.Z)];
        }
        float x = size.X <= Narrow ? 0 : size.X / 2 - RopeInset;
        float z = size.Z <= Narrow ? 0 : MathF.Min(size.Z / 2 - RopeInset, size.Z * 0.36f);
        Vector3[] corners = [new(-x, size.Y, -z), new(-x, size.Y, z), new(x, size.Y, -z), new(x, size.Y, z)];
        return [.. corners.Distinct()];
    }

    private MeshRenderer? AddModel()
    {
        if (Models.Load(good.Id) is not { } model) return null;
        var shown = new SceneObject("Model", root);
        shown.Add<LoadedModel>(use => use.Model = good.Id);
        return shown.Add<MeshRenderer>(r =>
        {
            r.Mesh = model.Forms[0].Near;
            r.FarMesh = model.Forms[0].Far;
            r.FarDistance = ModelReach;
            r.Material = Models.Material;
            r.Dirt = 0.4f; // new goods
        });
    }

    private void AddSolids()
    {
        var solid = new SceneObject("Solid", root) { Layer = (int)KrLayer.CargoObject };
        foreach ((Point from, Point to) in good.Solids
            ?? [((-good.Length / 2, 0, -good.Width / 2), (good.Length / 2, good.Height, good.Width / 2))])
        {
            Vector3 low = GameAxes.Turned(Form.V(from));
            Vector3 high = GameAxes.Turned(Form.V(to));
            solid.Add<BoxCollider>(box =>
            {
                box.Center = (low + high) / 2;
                box.Size = Vector3.Abs(high - low);
            });
        }
    }

    private SceneObject AddStraps()
    {
        var straps = new SceneObject("Straps", root);
        straps.SetActive(false);
        straps.Add<MeshRenderer>(r =>
        {
            r.Mesh = FixingStraps.Of(good);
            r.Material = Models.Material;
            r.EndDistance = 120;
        });
        return straps;
    }
}
