using System.Text.RegularExpressions;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Content.Tests;

/// <summary>The control that a hint names does what the hint says, whatever the machine and the player's layout.</summary>
public sealed partial class ControlNamesTests : FleetFixture
{
    [GeneratedRegex("control_(\\w+)/")]
    private static partial Regex Control { get; }

    public ControlNamesTests() => AddInputAndCamera();

    public override void Dispose()
    {
        KrGameSettings.DataInstance.inputMode = KrGameSettings.KrMachineInputMode.Default;
        EventSystem.Device = UsedDevice.Pointer;
        Buttons.ReleaseAll();
        base.Dispose();
    }

    /// <summary>In the layouts of real machines "Lift it" named the lever that lowers the boom, or moves the arm.</summary>
    [Theory]
    [InlineData(KrGameSettings.KrMachineInputMode.Default)]
    [InlineData(KrGameSettings.KrMachineInputMode.SAE_Euro)]
    [InlineData(KrGameSettings.KrMachineInputMode.ISO)]
    public void A_digger_s_boom_rises_by_the_key_that_a_hint_names(KrGameSettings.KrMachineInputMode layout)
    {
        KrGameSettings.DataInstance.inputMode = layout;
        KrMachine digger = Drive(Dunmar_E34_Excavator);
        digger.CycleThroughMachineStates();
        Seconds(3);
        KrMovementComponent boom = digger.machineComponents.OfType<KrMovementComponent>().First(static part => part.Name == "Boom");
        float before = boom.Transform.Forward.Y;
        Buttons.Press(ControlIcons.KeyFor(Control.Match(ControlIcons.TagOf("RightUp")).Groups[1].Value));
        Seconds(1);
        Assert.True(boom.Transform.Forward.Y > before + 0.05f, $"from {before} to {boom.Transform.Forward.Y}");
    }

    /// <summary>"Drive to the heap: RT" made a loader on tracks spin on the spot.</summary>
    [Fact]
    public void A_gamepad_s_hint_names_both_sides_of_a_machine_on_tracks()
    {
        EventSystem.Device = UsedDevice.Gamepad;
        Drive(Kobbin_S55_SkidSteerLoader);
        Assert.Equal("xbox_trigger_left+trigger_right", Icons.Find("control_Accelerate")!.Name);
        Drive(TREVA_W32_CompactWheelLoader);
        Assert.Equal("xbox_trigger_right", Icons.Find("control_Accelerate")!.Name);
    }
}
