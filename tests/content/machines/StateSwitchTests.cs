using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;

namespace Content.Tests;

/// <summary>Changing between driving and working, by a key that is often pressed before the machine stands.</summary>
public sealed class StateSwitchTests : FleetFixture
{
    private readonly StateSwitch change = new();
    private readonly List<string> told = [];
    private readonly KrMachine truck;

    public StateSwitchTests()
    {
        truck = Drive(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane);
        KrUIWindowController.Requested += Note;
    }

    public override void Dispose()
    {
        KrUIWindowController.Requested -= Note;
        base.Dispose();
    }

    private void Note(KrUIWindowData notice) => told.Add(((KrUIMessageWindow.KrUIMessageWindowData)notice).messageText);

    /// <summary>Whoever didn't see that he was heard presses again, and his legs went in.</summary>
    [Fact]
    public void A_wish_is_heard_once_while_the_truck_rolls_out()
    {
        DriveAt(6);
        change.Press();
        Push("ThrottleAxis", -1);
        for (int i = 0; i < 50 && truck.IsDriving; i++) Pass(Clock.Step);
        Push("ThrottleAxis", 0);
        Pass(0.3f);
        change.Press();
        Pass(14);
        Assert.Equal(KrMachineState.Function1, truck.currentMachineState);
        Assert.DoesNotContain(KrText.hud_StopFirst.Translate(), told);
        change.Press();
        Pass(14);
        Assert.Equal(KrMachineState.Drive, truck.currentMachineState);
    }

    /// <summary>The refused press came true by itself, and the next one undid it.</summary>
    [Fact]
    public void What_was_refused_is_not_remembered()
    {
        DriveAt(20);
        change.Press();
        Pass(1.5f);
        Assert.Contains(KrText.hud_StopFirst.Translate(), told);
        Push("ThrottleAxis", -1);
        for (int i = 0; i < 300 && truck.IsDriving; i++) Pass(Clock.Step);
        Push("ThrottleAxis", 0);
        Pass(0.5f);
        Assert.Equal(KrMachineState.Drive, truck.currentMachineState);
        change.Press();
        Pass(14);
        Assert.Equal(KrMachineState.Function1, truck.currentMachineState);
    }

    /// <summary>Time stands still in the ring: there a truck that still rolled could never be made ready for work.</summary>
    [Theory]
    [InlineData(4, false)]
    [InlineData(20, true)]
    public void Who_asks_for_the_ring_while_he_rolls_out_stands(float speed, bool drivesOn)
    {
        DriveAt(speed);
        truck.OpenContextMenu();
        Assert.True(truck.IsDriving); // on the throttle
        Push("ThrottleAxis", 0);
        Pass(Clock.Step);
        truck.OpenContextMenu();
        Assert.Equal(drivesOn, truck.IsDriving);
    }

    private void DriveAt(float speed)
    {
        Push("ThrottleAxis", 1);
        for (int i = 0; i < 500 && truck.CurrentSpeed < speed; i++) Pass(Clock.Step);
        Assert.True(truck.CurrentSpeed >= speed, $"it only drives at {truck.CurrentSpeed} km/h");
    }

    private void Pass(float seconds)
    {
        for (float left = seconds; left > 0; left -= Clock.Step)
        {
            Seconds(Clock.Step);
            change.Update();
        }
    }
}
