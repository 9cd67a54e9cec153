using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Engine;
using Kr.MachineSystem;

namespace Content.Tests;

/// <summary>A drilling rig and the earth that it brings up.</summary>
public sealed class DrillEarthTests : EarthFixture
{
    private const float Reach = 3.95f;

    private static readonly Vector3 place = new(125, Site, 120);

    private KrMachine rig = null!;

    private KrMovementComponent Part(string name) => rig.machineComponents.OfType<KrMovementComponent>().Single(part => part.Name == name);

    /// <summary>Degrees to the right of straight ahead.</summary>
    private float Heading
    {
        get
        {
            Vector3 way = rig.drillingPipeConnectorComponents[0].ConnectionPointTriggerWorld - rig.GetPosition();
            return float.RadiansToDegrees(MathF.Atan2(way.X, way.Z));
        }
    }

    /// <summary>
    /// The earth stood there like a spike, on which mast and carriage leaned: the rig could swing neither way any more.
    /// </summary>
    [Theory, InlineData(-25), InlineData(-40), InlineData(-70)]
    public void A_drill_swings_over_the_earth_that_it_has_thrown_off(float aside)
    {
        rig = Work(KrMachine.MachineID.BR_ZE28_RotaryDrill, place);
        rig.SetMachineState(KrMachineState.Function1);
        Seconds(1);
        KrDrillingComponent auger = rig.GetInChildren<KrDrillingComponent>()!;
        Bore(auger);
        for (int i = 0; i < 3; i++)
        {
            auger.FillState = 1;
            SwingTo(aside);
            auger.Unload(true);
            Seconds(10);
            Assert.Equal(0, auger.FillState);
            SwingTo(110); // its counterweight passes there, too
            SwingTo(0);
        }
    }

    /// <summary>
    /// The mast leaned on the casing that stood in the hole: from a place that the player had been told to take, the drive never came over
    /// it.
    /// </summary>
    [Theory, InlineData(0), InlineData(0.6f), InlineData(-0.6f)]
    public void A_drill_swings_over_a_casing_from_wherever_it_may_stand(float nearer)
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        rig = Work(KrMachine.MachineID.BR_ZE28_RotaryDrill, place);
        rig.SetMachineState(KrMachineState.Function1);
        Seconds(1);
        SwingTo(-45);
        KrCargoObject casing = PutCargo(KrCargoManager.CARGOID_DRILLHEAD, place + new Vector3(0, 1.64f, 0), Turn.Euler(-90, 0, 0));
        casing.DeactivateRigidbody(KrCargoObject.CargoState.IsForceStatic);
        Vector3 hole = place + new Vector3(0, 0, Reach - nearer);
        casing.Transform.Position += (hole - casing.Transform.ToWorldPoint(casing.cargoTrigger!.Center)) with { Y = 0 };
        SwingTo(0);
    }

    private void Bore(KrDrillingComponent auger)
    {
        KrMovementComponent[] lowered = [Part("Rotary"), Part("Auger")];
        foreach (KrMovementComponent part in lowered) Push(part.inputAxis, -1);
        for (int i = 0; i < 60 && !auger.MaxFillStateReached; i++) Seconds(1);
        Assert.True(auger.MaxFillStateReached);
        foreach (KrMovementComponent part in lowered) Push(part.inputAxis, 1);
        Seconds(15);
        foreach (KrMovementComponent part in lowered) Push(part.inputAxis, 0);
    }

    private void SwingTo(float heading)
    {
        const float Near = 3;
        string axis = Part("House").inputAxis;
        for (int i = 0; i < 300 && MathF.Abs(Heading - heading) > Near; i++)
        {
            Push(axis, MathF.Sign(heading - Heading));
            Seconds(0.1f);
        }
        Push(axis, 0);
        Seconds(0.5f);
        Assert.True(MathF.Abs(Heading - heading) < 2 * Near, $"it came to {Heading}° instead of {heading}°");
    }
}
