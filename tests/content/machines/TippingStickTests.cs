using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Content.Tests;

/// <summary>The gamepad's right stick looks round, and tips the bed as well.</summary>
public sealed class TippingStickTests : FleetFixture
{
    private const int Across = 3, Up = 4;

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

    /// <summary>Earth poured out on a street under "You cannot unload here", and all of it was still in the bed.</summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void A_push_up_tips_only_a_load_that_would_come_to_lie(bool isOnSite, bool tips)
    {
        if (isOnSite) LaySite();
        Seconds(0.2f);
        Gamepads.MoveAxis(pad, Up, -1);
        Seconds(2);
        Assert.Equal(tips, bed.state > 0.1f);
    }

    /// <summary>"Lower the bed" was told to somebody whose stick only looked down as long as he drove.</summary>
    [Fact]
    public void Who_drives_off_with_the_bed_up_lowers_it_on_his_way()
    {
        Push("Stick2Vertical", 1);
        Seconds(2);
        Push("Stick2Vertical", 0);
        Push("ThrottleAxis", 0.6f);
        Seconds(2);
        float before = bed.state;
        Assert.True(truck.IsDriving && before > 0.1f);
        Gamepads.MoveAxis(pad, Up, 1);
        Seconds(1);
        Assert.True(truck.IsDriving && bed.state < before - 0.05f, $"from {before} to {bed.state}");
    }

    /// <summary>The load ran out behind a truck whose driver had only looked up.</summary>
    [Fact]
    public void Who_looks_up_on_his_way_keeps_his_load_until_he_stands_and_pushes_up_again()
    {
        LaySite();
        Push("ThrottleAxis", 0.6f);
        Seconds(2);
        Assert.True(truck.IsDriving);
        float tilt = KrCameraManager.Instance.TargetTiltAngle;
        Gamepads.MoveAxis(pad, Up, -1);
        Seconds(1);
        Assert.NotEqual(tilt, KrCameraManager.Instance.TargetTiltAngle, 1f);
        Push("ThrottleAxis", 0);
        truck.Halt();
        Seconds(1);
        Assert.False(truck.IsDriving);
        Assert.Equal(0, bed.state, 0.01f);

        Gamepads.MoveAxis(pad, Up, 0);
        Seconds(0.2f);
        Gamepads.MoveAxis(pad, Up, -1);
        Seconds(2);
        Assert.True(bed.state > 0.1f, $"the bed is at {bed.state}");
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

    /// <summary>Gravel is spread while the truck rolls on.</summary>
    [Fact]
    public void Who_tips_and_drives_on_goes_on_tipping_but_a_look_aside_never_does()
    {
        LaySite();
        Gamepads.MoveAxis(pad, Across, 1);
        Seconds(0.5f);
        Gamepads.MoveAxis(pad, Up, -1);
        Seconds(1);
        Assert.Equal(0, bed.state, 0.01f);
        Gamepads.MoveAxis(pad, Across, 0);
        Gamepads.MoveAxis(pad, Up, 0);
        Seconds(0.2f);

        Gamepads.MoveAxis(pad, Up, -1);
        Seconds(1);
        float before = bed.state;
        Push("ThrottleAxis", 0.6f);
        Seconds(2);
        Push("ThrottleAxis", 0);
        Assert.True(bed.state > before + 0.05f, $"from {before} to {bed.state}");
    }
}
