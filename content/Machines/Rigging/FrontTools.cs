/*
 * Registers the models of a pallet fork and its rack, and a resource that makes a working fork out
 * of the first. PutRack stands a rack in the world and tells a KrToolRack on it the path of that
 * resource, so Register has to run before either is wanted. BuildFork leaves marks in the model,
 * and MakeFork reads them back for the colliders and the forks. The sizes are shared, which keeps
 * model, marks and place on the rack in step.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// The tools that small loaders take with their front couplers, and the racks on which they stand. The origin of a tool is the coupler's
/// hinge.
/// </summary>
public static class FrontTools
{
    /// <summary>
    /// Fork is also the end of the resource path, which Register and PutRack must spell alike.
    /// </summary>
    private const string Fork = "PalletFork", Rack = "ToolRack";

    /// <summary>
    /// Metres. Foot is the underside of the forks, below the hinge at height 0.
    /// </summary>
    private const double Foot = -0.17, Thickness = 0.05, ForkLength = 1.2;

    /// <summary>Where the timbers of the rack hold a tool.</summary>
    private const float RackHeight = 0.1f;

    private const float ForkTonnes = 0.25f;

    public static void Register()
    {
        Models.Register(Fork, BuildFork);
        Models.Register(Rack, BuildRack);
        Resources.Register($"Tools/{Fork}", MakeFork);
    }

    /// <summary>A rack with a pallet fork, which faces where the rack looks. A loader comes from behind.</summary>
    public static void PutRack(SceneObject parent, Vector3 at, float yaw)
    {
        SceneObject? rack = World.TestTrack.Solids.Put(parent, Rack, at, yaw);
        if (!rack) return;
        var place = new SceneObject("ToolPlace", rack);
        // Lifts the hinge until the underside clears the timbers by a centimetre: 0.1 + 0.17 +
        // 0.01 = 0.28, and 0.28 - 0.17 = 0.11.
        place.Transform.LocalPosition = new Vector3(0, RackHeight - (float)Foot + 0.01f, 0);
        place.Add<KrToolRack>(static tools => tools.tool = $"Tools/{Fork}");
    }

    private static SceneObject MakeFork()
    {
        SceneObject root = Models.Create(Fork)!;
        ModelRig rig = root.Get<ModelRig>()!;
        SceneObject carriage = rig["Carriage"];
        carriage.Layer = (int)KrLayer.GroundManipulator;
        foreach ((_, Mark solid) in rig.MarksOf(Mark.Solid)) carriage.Add<BoxCollider>(box =>
        {
            box.Center = solid.Middle;
            box.Size = solid.Size;
        });
        // Single throws unless the model has exactly one "Forks" mark.
        Forks.AddForks(carriage, rig.MarksOf("Forks").Single().Mark, ToolCouplers.PartNumber);
        // Taken from the machine definitions, so a new machine with a front coupler can use the
        // fork without a change here.
        KrMachine.MachineID[] users = [.. from machine in AllMachines.Definitions where machine.HasFrontCoupler select machine.Id];
        ToolCouplers.MakeTool(carriage, root.Transform, users, Vector3.Zero, ForkTonnes).StandFree();
        return root;
    }

    private static Model BuildFork(bool coarse)
    {
        var model = new Model(Fork, coarse);
        Form f = model.Add("Carriage").Form;
        f.Solid((0.03, Foot, -0.55), (0.12, 0.5, 0.55));
        // Reaches from the upright's face to the tips, 0.12 to 1.32, and 2 cm past the outer sides
        // of the tines at 0.34.
        f.Area("Forks", (0.12, Foot, -0.36), (0.12 + ForkLength, Foot + Thickness, 0.36));
        f.Use(TrevaNavy).Box((0.04, -0.10, -0.56), (0.10, 0.02, 0.56), 0.012).Box((0.04, 0.34, -0.56), (0.10, 0.46, 0.56), 0.012);
        f.BothSides(() =>
        {
            f.Use(TrevaNavy).Box((0.05, -0.1, 0.50), (0.09, 0.9, 0.56), 0.008).Box((-0.06, -0.16, 0.28), (0.06, 0.44, 0.33), 0.01);
            // A tine in profile: 5 cm thick at the heel, where its top is at -0.12, and 2 cm at
            // the tip.
            f.Use(BareSteel).Side(0.22, 0.34, 0.008, (0.08, 0.48), (0.13, 0.48), (0.14, Foot + Thickness), (0.12 + ForkLength, Foot + 0.02),
                (0.12 + ForkLength, Foot), (0.08, Foot));
        });
        f.Use(TrevaNavy).Box((0.05, 0.86, -0.56), (0.09, 0.9, 0.56), 0.008);
        // Five bars at -0.36, -0.18, 0, 0.18 and 0.36, in the paint chosen for the top rail.
        for (int i = -2; i <= 2; i++) f.Box((0.055, 0.42, i * 0.18 - 0.012), (0.085, 0.88, i * 0.18 + 0.012), 0.004);
        return model;
    }

    /// <summary>Two timbers under the tool, tied by planks.</summary>
    private static Model BuildRack(bool coarse)
    {
        var model = new Model(Rack, coarse);
        Form f = model.Add("Timbers").Form;
        f.Use(Timber).BothSides(() => f.Box((-0.05, 0, 0.18), (1.5, RackHeight, 0.38), 0.01));
        // The planks end 2 cm below the top of the timbers, so that the tool rests on the timbers
        // alone.
        f.Box((0.3, 0, -0.6), (0.42, RackHeight - 0.02, 0.6), 0.01).Box((1.1, 0, -0.6), (1.22, RackHeight - 0.02, 0.6), 0.01);
        return model;
    }
}
