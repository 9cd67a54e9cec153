using System.Numerics;
using Kr.Content.Machines;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.MachineSystem;

namespace Content.Tests;

/// <summary>What has to be true of every machine, however many there are.</summary>
public sealed class DefinitionTests : FleetFixture
{
    public static TheoryData<KrMachine.MachineID> Machines => [.. AllMachines.Definitions.Select(static machine => machine.Id)];

    public static TheoryData<KrMachine.MachineID> ToolChangers =>
        Those(static machine => machine.HasFrontCoupler || machine.HasArmCoupler);

    [Fact]
    public void Every_machine_is_known_once()
    {
        Type[] written = [.. typeof(MachineDefinition).Assembly.GetTypes()
            .Where(static type => !type.IsAbstract && type.IsSubclassOf(typeof(MachineDefinition)))];
        Assert.Empty(written.Except(AllMachines.Definitions.Select(static machine => machine.GetType())));
        Assert.Equal(written.Length, AllMachines.Definitions.DistinctBy(static machine => machine.Id).Count());
    }

    /// <summary>The tools would be offered to a machine whose family is built without a coupler.</summary>
    [Theory, MemberData(nameof(ToolChangers))]
    public void A_machine_for_which_there_are_tools_has_a_coupler(KrMachine.MachineID id) =>
        Assert.True(Drive(id).GetInChildren<KrMachineComponentConnector>(), $"{id} says that it changes tools, but has no coupler");

    /// <summary>Places are given out by footprint, so only arms may stand out of it on the road, and it must not claim much more.</summary>
    [Theory, MemberData(nameof(Machines))]
    public void A_machine_fills_its_footprint(KrMachine.MachineID id)
    {
        MachineDefinition definition = Array.Find(AllMachines.Definitions, machine => machine.Id == id)!;
        KrMachine machine = definition.Type == KrMachineType.Vehicle ? Drive(id) : Park(id, new(5, 0, 5));
        Seconds(8);
        Transform main = machine.MainTransform!;
        Vector3 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (BoxCollider box in machine.Object.GetAllInChildren<BoxCollider>())
        {
            if (box.IsTrigger || machine.transformChains.Any(arm => arm.transformChain.Contains(box.Transform))) continue;
            for (int corner = 0; corner < 8; corner++)
            {
                Vector3 side = new(corner % 2 - 0.5f, corner / 2 % 2 - 0.5f, corner / 4 - 0.5f);
                Vector3 at = main.ToLocalPoint(box.Transform.ToWorldPoint(box.Center + box.Size * side));
                low = Vector3.Min(low, at);
                high = Vector3.Max(high, at);
            }
        }
        Bounds footprint = definition.Footprint;
        Assert.True(low.Z > footprint.Min.Z - 0.3f && high.Z < footprint.Max.Z + 0.3f && high.X < footprint.Max.X + 0.3f,
            $"{low} to {high} stands out of {footprint.Min} to {footprint.Max}");
        bool isFilled = machine.transformChains.Length > 0 || high.Z > footprint.Max.Z - 1;
        Assert.True(isFilled && low.Z < footprint.Min.Z + 1 && high.X > footprint.Max.X - 0.5f,
            $"{low} to {high} is lost in {footprint.Min} to {footprint.Max}");
        Assert.Empty(Errors);
    }
}
