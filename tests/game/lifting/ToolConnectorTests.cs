/*
 * Checks how a coupler on a truck takes a tool and sets it down, and how a loose tool meets
 * diggable ground. Tool builds a tool with a Tooth as its child component, and the tests read from
 * that Tooth whether the truck has taken the tool over. The same button couples and uncouples, so
 * the order of the presses decides what each one means.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

public sealed class ToolConnectorTests : LiftingFixture
{
    /// <summary>
    /// Counts its updates in Worked as proof that somebody runs it, and can forbid uncoupling
    /// through Refuses.
    /// </summary>
    private sealed class Tooth : KrMachineComponent
    {
        public bool Refuses;
        public int Worked;

        public override bool CanDisconnect() => !Refuses;

        public override void UpdateComponent() => Worked++;
    }

    /// <summary>
    /// The Tooth is added before the connectable component, whose setup lists it as a child. The
    /// connector's local position puts the coupled tool 0.5 below the coupler.
    /// </summary>
    private static KrConnectableMachineComponent Tool(string connector, Vector3 at)
    {
        var root = new SceneObject("tool");
        root.Transform.Position = at;
        root.Add<BoxCollider>(static box => box.Size = new Vector3(0.5f));
        Tooth tooth = root.Add<Tooth>(static part => part.machineState = KrMachineState.Drive);
        return root.Add<KrConnectableMachineComponent>(tool =>
        {
            tool.rootTransform = root.Transform;
            tool.availableConnectors.Add(connector);
            tool.data.Add(new() { connectorID = connector, localPosition = new Vector3(0, -0.5f, 0) });
            tool.childMachineComponents.Add(tooth);
        });
    }

    [Fact]
    public void A_coupler_takes_a_tool_that_fits_and_sets_it_down()
    {
        KrVehicle truck = Truck(static (_, chassis) =>
        {
            var point = new SceneObject("point", chassis);
            point.Transform.LocalPosition = new Vector3(0, 2, 5);
            point.Add<BoxCollider>(static box =>
            {
                box.IsTrigger = true;
                box.Size = Vector3.One;
            });
            point.Add<KrMachineComponentConnector>(part =>
            {
                part.machineState = KrMachineState.Drive;
                part.connectorID = "arm";
                part.rootTransform = point.Transform;
            });
        });
        KrMachineComponentConnector coupler = truck.GetInChildren<KrMachineComponentConnector>()!;
        Drive(truck);
        // This tool lies exactly at the coupler, so its connector id "front" is what keeps it from
        // being taken.
        Tool("front", coupler.Transform.Position);
        Frames(3);
        Press();
        Assert.False(coupler.connected);

        // The tool starts 0.2 to the side, still within the trigger. The distance check below can
        // pass only if coupling has moved it into place.
        KrConnectableMachineComponent tool = Tool("arm", coupler.Transform.Position + new Vector3(0.2f, 0, 0));
        Tooth tooth = tool.Get<Tooth>()!;
        Frames(3);
        Press();
        Frames(3);
        Assert.True(coupler.connected);
        Assert.True(Vector3.Distance(coupler.Transform.Position - new Vector3(0, 0.5f, 0), tool.Transform.Position) < 0.001f);
        Assert.Contains(tooth, truck.machineComponents);
        Assert.True(tooth.Worked > 0);

        // While a child component refuses, the button has no effect. The next press, without the
        // refusal, uncouples.
        tooth.Refuses = true;
        Press();
        Assert.True(coupler.connected);
        tooth.Refuses = false;
        Press();
        Frames(3);
        Assert.False(coupler.connected);
        Assert.Null(tool.Transform.Parent);
        Assert.DoesNotContain(tooth, truck.machineComponents);
    }

    [Fact]
    public void Only_a_tool_that_works_passes_into_the_earth()
    {
        SceneObject.Find("ground")!.Layer = (int)KrLayer.DigableGround;
        KrConnectableMachineComponent bucket = Tool("arm", new Vector3(50, 11, 50));
        bucket.Object.Layer = (int)KrLayer.GroundManipulator;
        bucket.tonnes = 0.2f;

        bucket.StandFree();
        Frames(100);
        // The ground's top is at 10 and the tool is a cube of 0.5, so at rest its middle is at
        // 10.25.
        Assert.Equal(10.25f, bucket.Transform.Position.Y, 0.05f);

        // The tool now gets a plain body in place of the one from StandFree. The slab's underside
        // is at 9, so a height below that means the tool went right through.
        bucket.GiveUpBody();
        bucket.Object.Add<Body>();
        Frames(100);
        Assert.True(bucket.Transform.Position.Y < 9);
    }
}
