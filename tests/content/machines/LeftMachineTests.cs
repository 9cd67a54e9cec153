/*
 * Brings a truck to speed, switches to another machine and back, and checks that the truck stands,
 * with the throttle held or released at the moment of leaving.
 */
using Kr;
using Kr.MachineSystem;

namespace Content.Tests;

/// <summary>A machine that its driver leaves on the way stands when he comes back, and its dial says so.</summary>
public sealed class LeftMachineTests : FleetFixture
{
    [Theory, InlineData(false, 1), InlineData(true, 0)]
    public void It_does_not_roll_on(bool skipsCheck, float throttle)
    {
        KrMachine truck = Drive(KrMachine.MachineID.Ostrin_T66_FlatbedTruck);
        KrMachine other = Park(KrMachine.MachineID.Kobbin_E05_CompactExcavator, new(25, 0, 5));
        Push("ThrottleAxis", 1);
        // Gives the truck up to 600 × 0.05 = 30 seconds to reach 26; the assertion below catches
        // one that is too slow.
        for (int i = 0; i < 600 && truck.CurrentSpeed < 26; i++) Seconds(0.05f);
        Push("ThrottleAxis", throttle);
        KrMachineManager fleet = KrMachineManager.Instance;
        Assert.True(truck.CurrentSpeed >= 26);
        Assert.True(fleet.SwitchMachine(other, skipsCheck, skipLoadingscreen: true, null));
        Push("ThrottleAxis", 0);
        Seconds(3);
        Assert.True(fleet.SwitchMachine(truck, skipsCheck, skipLoadingscreen: true, null));
        // Starting from the displayed speed makes a stale dial fail, even if the truck itself
        // stands during the next three seconds.
        float fastest = truck.CurrentDisplaySpeed;
        for (int i = 0; i < 60; i++)
        {
            Seconds(0.05f);
            fastest = MathF.Max(fastest, truck.AbsCurrentSpeed);
        }
        Assert.True(fastest < 1, $"{fastest:0.0} km/h");
    }
}
