using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Content.Tests;

/// <summary>In a truck the gamepad's right stick looks round, and the shoulder buttons tip the bed.</summary>
public sealed class TippingStickTests : FleetFixture
{
    private const int Up = 4, LeftShoulder = 4, RightShoulder = 5;

    private readonly KrMovementComponent bed;
    private readonly KrMachine truck;
    private readonly int pad;

    public TippingStickTests()
    {
        AddInputAndCamera();
        truck = Drive(DROVIK_VS_D31_DumperCrane);
        KrBulkCargoComponent load = truck.GetInChildren<KrBulkCargoComponent>()!;
        load.AddVolume(2);
        bed = load.dumperMovementComponent!;
        pad = Gamepads.Connect("Pad");
        KrInputManager.Instance.SetActiveControllerSupport(true);
        Seconds(1);
    }

    public override void Dispose()
    {
        Buttons.Release(Gamepads.Code(pad, RightShoulder));
        Buttons.Release(Gamepads.Code(pad, LeftShoulder));
        Gamepads.Disconnect(pad);
        base.Dispose();
    }

    /// <summary>Ground on which a load comes to lie. All other ground is street.</summary>
    private static void LaySite()
    {
        var site = new SceneObject("site") { Layer = (int)KrLayer.DigableGround };
        site.Transform.Position = new(5, Ground, 20);
        site.Add<BoxCollider>(static box => box.Size = new(20, 0.06f, 80));
    }

    private void Hold(int button, float seconds)
    {
        Buttons.Press(Gamepads.Code(pad, button));
        Seconds(seconds);
        Buttons.Release(Gamepads.Code(pad, button));
    }

    /// <summary>Whoever looked up on a site lost his load, and on the street he thought the bed broken.</summary>
    [Fact]
    public void Who_looks_up_keeps_his_load_and_the_shoulder_buttons_tip_it_meanwhile()
    {
        LaySite();
        float tilt = KrCameraManager.Instance.TargetTiltAngle;
        Gamepads.MoveAxis(pad, Up, -1);
        Seconds(1);
        Assert.NotEqual(tilt, KrCameraManager.Instance.TargetTiltAngle, 1f);
        Assert.Equal(0, bed.state, 0.01f);

        Hold(RightShoulder, 2);
        float raised = bed.state;
        Assert.True(raised > 0.1f, $"the bed is at {raised}");
        Gamepads.MoveAxis(pad, Up, 0);
        Hold(LeftShoulder, 1);
        Assert.True(bed.state < raised - 0.05f, $"from {raised} to {bed.state}");
    }

    /// <summary>"Lower the bed" was told to somebody whose gamepad only looked down as long as he drove.</summary>
    [Fact]
    public void Who_drives_off_with_the_bed_up_lowers_it_on_his_way()
    {
        Hold(RightShoulder, 2);
        Push("ThrottleAxis", 0.6f);
        Seconds(2);
        float before = bed.state;
        Assert.True(truck.IsDriving && before > 0.1f);
        Hold(LeftShoulder, 1);
        Assert.True(truck.IsDriving && bed.state < before - 0.05f, $"from {before} to {bed.state}");
    }

    /// <summary>That one bears the picture of the bed.</summary>
    [Fact]
    public void The_stick_on_the_screen_tips_on_the_way_too()
    {
        Push("ThrottleAxis", 0.6f);
        Seconds(2);
        Push("Stick2Vertical", 1);
        Seconds(1);
        Assert.True(truck.IsDriving);
        Assert.True(bed.state > 0.05f, $"the bed is at {bed.state}");
    }
}
