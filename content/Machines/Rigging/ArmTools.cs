using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// The tools that excavators take with the couplers at the end of their arms, and the racks on which they lie. The origin of a tool is the
/// pin of the coupler.
/// </summary>
public static class ArmTools
{
    private const string TrenchBucket = "TrenchBucket", HookBlock = "HookBlock", Rack = "ArmToolRack", Stand = "HookStand";

    /// <summary>Where a tool lies: with its pin at this height, and turned so.</summary>
    private sealed record Place(string Name, Func<bool, Model> Build, float PinHeight, Quaternion Turned);

    private sealed record Tool(string Name, Func<bool, Model> Build, Func<SceneObject> Make, Place Place)
    {
        public string Path => $"Tools/{Name}";
    }

    /// <summary>Side by side as on the yards.</summary>
    private static readonly Tool[] tools =
    [
        // Its mouth up and its teeth towards the machine, as a bucket is that closes round its load.
        new(TrenchBucket, BuildTrenchBucket, MakeTrenchBucket,
            new(Rack, BuildRack, RackHeight + 0.88f * (float)Size, Turn.Euler(0, 180, 180))),
        new(HookBlock, BuildHookBlock, MakeHookBlock, new(Stand, BuildStand, StandHeight, Quaternion.Identity)),
    ];

    /// <summary>Of the tools, as a share of those of a big excavator.</summary>
    private const double Size = 0.78;

    /// <summary>Cubic metres, and metres.</summary>
    private const float TrenchVolume = 0.5f;
    private const double TrenchWidth = 0.5;

    private const float TrenchTonnes = 0.45f, HookTonnes = 0.2f;

    private const float RackHeight = 0.12f;

    /// <summary>Metres at which the hook hangs in its stand by the pins.</summary>
    private const float StandHeight = 1.2f;

    /// <summary>Metres from one rack to the next.</summary>
    private const float Apart = 3.5f;

    /// <summary>Metres from the pin to the hook block's own origin.</summary>
    private const double HookBelow = 0.62;

    private const KrMachineState Works = KrMachineState.Function1;

    private static KrMachine.MachineID[] Users =>
        [.. from machine in AllMachines.Definitions where machine.HasArmCoupler select machine.Id];

    /// <summary>Metres from the first rack to the last.</summary>
    public static float LengthOfRacks => (tools.Length - 1) * Apart;

    public static void Register()
    {
        foreach (Tool tool in tools)
        {
            Models.Register(tool.Name, tool.Build);
            Models.Register(tool.Place.Name, tool.Place.Build);
            Resources.Register(tool.Path, tool.Make);
        }
    }

    /// <summary>All tools side by side, the first at the place. An excavator comes from behind the racks.</summary>
    public static void PutRacks(SceneObject parent, Vector3 at, float yaw)
    {
        Vector3 next = Vector3.Transform(new Vector3(Apart, 0, 0), Turn.Euler(0, yaw, 0));
        for (int i = 0; i < tools.Length; i++) Put(tools[i], parent, at + i * next, yaw);
    }

    private static void Put(Tool tool, SceneObject parent, Vector3 at, float yaw)
    {
        SceneObject? rack = World.TestTrack.Solids.Put(parent, tool.Place.Name, at, yaw);
        if (!rack) return;
        var place = new SceneObject("ToolPlace", rack);
        place.Transform.SetLocalPose(new Vector3(0, tool.Place.PinHeight, 0), tool.Place.Turned);
        place.Add<KrToolRack>(made => made.tool = tool.Path);
    }

    /// <summary>Two hooked cheeks between the ears of the tools, and the pins that they hold.</summary>
    internal static void ShapeCoupler(Form f, double size) => f.At((0, 0, 0), () =>
    {
        f.Solid((-0.05, -0.1, -0.2), (0.1, 0.5, 0.2));
        f.Use(CabGrey).BothSides(() => f.Side(0.10, 0.17, 0.012,
            Contour.Round(0.08, 3, (-0.15, -0.12), (0.13, -0.14), (0.20, 0.10), (0.18, 0.54), (0.02, 0.62), (-0.14, 0.50))));
        f.Use(OstrinBlack).Box((-0.08, 0.12, -0.11), (0.12, 0.34, 0.11), 0.02);
        f.Use(BareSteel).Cylinder((0, 0, -0.235), (0, 0, 0.235), 0.07, 14).Cylinder((0.03, 0.46, -0.235), (0.03, 0.46, 0.235), 0.065, 14);
        f.Use(Rubber).Hose((-0.06, 0.30, 0.06), (-0.30, 0.22, 0.08), 0.016, 0.08);
    }, scale: size);

    private static SceneObject MakeTrenchBucket()
    {
        SceneObject root = Models.Create(TrenchBucket)!;
        ModelRig model = root.Get<ModelRig>()!;
        SceneObject bucket = model["Bucket"];
        Rigging.AddColliders(model, bucket, KrLayer.GroundManipulator);
        KrDiggingComponent made = Digging.MakeBucket(model, bucket, (Works, 42, ToolCouplers.PartNumber), TrenchVolume,
            0.6f * (float)Size, static digs => Digging.Bucket(digs, (float)Size));
        made.AddDigging();
        root.AddPouring();
        ToolCouplers.MakeTool(bucket, root.Transform, Users, Vector3.Zero, TrenchTonnes).StandFree();
        return root;
    }

    private static SceneObject MakeHookBlock()
    {
        SceneObject root = Models.Create(HookBlock)!;
        ModelRig model = root.Get<ModelRig>()!;
        SceneObject shackle = model["Shackle"];
        Rigging.AddColliders(model, shackle, KrLayer.GroundManipulator);
        shackle.Add<HangsUpright>(static hangs =>
        {
            hangs.machineState = Works;
            hangs.componentOrder = 59;
        });
        const KrMachineCategoryRank Ranks = KrMachineCategoryRank.Rank1 | KrMachineCategoryRank.Rank2;
        Hooks.AddGrip(model["Hook"], new Hooks.Winch(Ranks, Height: 6, Longest: 0), ToolCouplers.PartNumber);
        ToolCouplers.MakeTool(shackle, root.Transform, Users, Vector3.Zero, HookTonnes).StandFree();
        return root;
    }

    private static Model BuildTrenchBucket(bool coarse)
    {
        var model = new Model(TrenchBucket, coarse);
        SmallArm.ShapeBucket(model.Add("Bucket").Form, Size, TrenchWidth);
        SmallArm.MarkSolids(model["Bucket"].Form, Size, TrenchWidth);
        return model;
    }

    private static Model BuildHookBlock(bool coarse)
    {
        var model = new Model(HookBlock, coarse);
        Part shackle = model.Add("Shackle"), hook = model.Add("Hook", shackle, (0, -HookBelow, 0));
        Form f = shackle.Form.Solid((-0.12, -0.8, -0.12), (0.12, 0.05, 0.12));
        f.Use(OstrinBlack).BothSides(() => f.Side(0.145, 0.19, 0.01, Contour.Round(0.06, 3, (-0.09, -0.26), (0.09, -0.26), (0.09, 0.09),
            (-0.09, 0.09))));
        f.Box((-0.08, -0.28, -0.17), (0.08, -0.20, 0.17), 0.012);
        f.Use(BareSteel).Cylinder((0, 0, -0.21), (0, 0, 0.21), 0.05, 14).Cylinder((0, -0.34, 0), (0, -0.24, 0), 0.05, 14);
        HookBlocks.Build(hook.Form, "5 T", 0.9);
        return model;
    }

    /// <summary>Two posts between which the hook hangs by its pins.</summary>
    private static Model BuildStand(bool coarse)
    {
        var model = new Model(Stand, coarse);
        Form f = model.Add("Posts").Form;
        f.Use(Timber).Box((-0.5, 0, -0.46), (-0.36, 0.1, 0.46), 0.01).Box((0.36, 0, -0.46), (0.5, 0.1, 0.46), 0.01);
        f.Use(OstrinBlack).BothSides(() =>
        {
            f.Side(0.23, 0.30, 0.01, (-0.5, 0.1), (0.5, 0.1), (0.5, 0.16), (0.07, 0.24), (0.09, StandHeight + 0.05),
                (0.05, StandHeight + 0.05),
                (0.05, StandHeight - 0.055), (-0.05, StandHeight - 0.055), (-0.05, StandHeight + 0.05), (-0.09, StandHeight + 0.05),
                    (-0.07, 0.24),
                (-0.5, 0.16));
        });
        return model;
    }

    private static Model BuildRack(bool coarse)
    {
        var model = new Model(Rack, coarse);
        Form f = model.Add("Timbers").Form;
        f.Use(Timber).BothSides(() => f.Box((-1.25, 0, 0.12), (1.25, RackHeight, 0.28), 0.01));
        foreach (double x in new[] { -0.95, 0.83 }) f.Box((x, 0, -0.55), (x + 0.12, RackHeight - 0.02, 0.55), 0.01);
        return model;
    }
}
