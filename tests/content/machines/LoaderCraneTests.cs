using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Content.Tests;

public sealed class LoaderCraneTests : FleetFixture
{
    private KrMachine truck = null!;

    [Theory, InlineData(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane), InlineData(KrMachine.MachineID.Ostrin_T66_FlatbedTruck),
        InlineData(KrMachine.MachineID.DROVIK_VX_TractorCrane_D8)]
    public void The_long_arm_turns_with_its_column_and_never_wags(KrMachine.MachineID id)
    {
        truck = Drive(id);
        truck.CycleThroughMachineStates();
        Seconds(14);
        Assert.Equal((true, KrMachineState.Function1), (truck.isStabilized, truck.currentMachineState));
        Part("CraneBoom").MoveToState(0.95f);
        Seconds(5);
        Part("CraneArm").MoveToState(0.53f);
        Seconds(8);
        Part("CraneExtension1").MoveToState(0.8f);
        Seconds(6);
        float[] turns = [1, -1, 0.3f, -0.3f, 1];
        foreach (float turn in turns)
        {
            Push(Part("Column").inputAxis, turn);
            for (int i = 0; i < 12; i++) Check(0.25f);
            Push(Part("Column").inputAxis, 0);
            Check(0.5f);
        }
        Transform tip = Part("CraneArm").Transform;
        Vector3 rest = tip.ToWorldPoint(new Vector3(0, 0, 5));
        for (int i = 0; i < 100; i++)
        {
            Seconds(Clock.Step);
            Assert.True(Vector3.Distance(rest, tip.ToWorldPoint(new Vector3(0, 0, 5))) < 0.01f, "the arm wags");
        }
        Assert.Empty(Errors);
    }

    private KrMovementComponent Part(string name) => truck.machineComponents.OfType<KrMovementComponent>().Single(p => p.Name == name);

    private void Check(float seconds)
    {
        Seconds(seconds);
        float aside = Vector3.Dot(Part("CraneArm").Transform.Forward, Part("Column").Transform.Right);
        Assert.True(MathF.Abs(aside) < 0.01f, $"the arm stands {float.RadiansToDegrees(aside)} degrees aside of its column");
    }
}
