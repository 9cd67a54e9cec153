using System.Runtime.CompilerServices;
using Kr.Engine;
using Kr.MachineSystem;

namespace Content.Tests;

/// <summary>A machine takes some megabytes. They are free again when it has been sold.</summary>
public sealed class FleetMemoryTests : FleetFixture
{
    [Theory]
    [InlineData(KrMachine.MachineID.Ostrin_E49_Excavator)]
    [InlineData(KrMachine.MachineID.DROVIK_VX_Tractor)]
    [InlineData(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane)]
    public void Nothing_holds_a_machine_that_has_gone(KrMachine.MachineID id)
    {
        WeakReference machine = ComeAndGo(id);
        Seconds(0.1f);
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        Assert.False(machine.IsAlive);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference ComeAndGo(KrMachine.MachineID id)
    {
        KrMachine machine = Park(id, new(5, 0, 5));
        Seconds(0.5f);
        machine.SelfDestruct();
        return new(machine);
    }
}
