/*
 * Puts a small made-up machine in the place of a real tower crane, under the same id, and checks
 * that it can be driven, turns its arm and stays on the ground. Models and templates are
 * registered by id in static registries, and a baked model is kept in a file named after the id.
 * So the file is deleted before the post is registered, and once more in Dispose after the real
 * crane is registered again.
 */
using Kr;
using Kr.Content.Machines;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.MachineSystem;

namespace Content.Tests;

/// <summary>A machine without wheels or engine: a post with an arm that turns and a load of ballast at its foot.</summary>
public sealed class StationaryTests : FleetFixture
{
    private sealed class Post : MachineDefinition
    {
        public override CatalogueRow Row { get; } = new(KrMachine.MachineID.BR_S81_TowerCrane, KrMachine.ManufacturerID.Brennar, "post")
        {
            Level = 4,
            Price = 78_000,
            Tonnes = 14,
            Jobs = [Job(KrMachineCategory.Hook, KrMachineCategoryRank.Rank2, height: 20)],
        };

        public override KrMachine.MachineClass Class => KrMachine.MachineClass.Crane;

        public override KrMachineType Type => KrMachineType.Stationary;

        public override Bounds Footprint => OnGround(2.25, -2.25, 23, 2.25);

        public override Model BuildModel(bool coarse)
        {
            var model = new Model("post", coarse);
            // The arm sits at 20 m, where the mast of the foot ends.
            Part foot = model.Add("Foot"), arm = model.Add("Arm", foot, (0, 20, 0));
            foot.Form.Box((-2, 0, -2), (2, 1, 2)).Box((-0.5, 1, -0.5), (0.5, 20, 0.5)).Solid((-2, 0, -2), (2, 1, 2))
                .Spot("ArmView", (0, 10, 0));
            arm.Form.Box((-4, 0, -0.4), (20, 1, 0.4)).Solid((-4, 0, -0.4), (20, 1, 0.4));
            return model;
        }

        /// <summary>
        /// The names of bodies and viewpoint have to match the parts and the spot in BuildModel.
        /// The bodies' 11 and 3 add up to the 14 given to Rigging, which is also Tonnes in Row.
        /// </summary>
        internal override SceneObject BuildTemplate()
        {
            var rig = new Rigging(this, 1, 14);
            rig.AddBody("Foot", KrLayer.M_Body, 11);
            rig.AddBody("Arm", KrLayer.M_CompIgnore, 3);
            rig.Swings("Arm", 10, static part => part.Swing());
            rig.LookAround(KrMachineState.Function1, "ArmView", 30);
            return rig.Finish<KrStationary>(KrMachineDriveType.Stationary, rig["Foot"]);
        }
    }

    public override void Dispose()
    {
        MachineDefinition real = AllMachines.Definitions.Single(static machine => machine.Id == KrMachine.MachineID.BR_S81_TowerCrane);
        Models.Register($"{real.Id}", real.BuildModel);
        Resources.Register($"KrVehicles/{real.Id}", real.BuildTemplate);
        ForgetKeptModel();
        base.Dispose();
    }

    /// <summary>The post stands in for a real crane, and neither may find the other's file.</summary>
    private static void ForgetKeptModel()
    {
        // A baking still under way could write the file again after it was deleted.
        Models.Baking.Wait();
        var kept = new FileInfo(Path.Combine(Models.Folder, $"{KrMachine.MachineID.BR_S81_TowerCrane}.model"));
        // Where this test is the first to ask for a model, not even the folder is there.
        if (kept.Exists)
        {
            kept.Delete();
        }
    }

    [Fact]
    public void It_stands_and_turns_its_arm()
    {
        ForgetKeptModel();
        var post = new Post();
        Models.Register($"{post.Id}", post.BuildModel);
        Resources.Register($"KrVehicles/{post.Id}", post.BuildTemplate);
        KrMachine machine = Drive(post.Id);
        // The arm is the only part that swings, so just one movement may answer the sticks.
        Assert.Equal(1, TrySticks(machine));
        Assert.Equal(Ground, machine.GetPosition().Y, 0.001f);
        Assert.Empty(Errors);
    }
}
