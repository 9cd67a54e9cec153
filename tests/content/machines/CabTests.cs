using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Content.Tests;

/// <summary>What drivers have round them, and what they see behind.</summary>
public sealed class CabTests : FleetFixture
{
    public CabTests() => AddInputAndCamera();

    [Theory]
    [InlineData(KrMachine.MachineID.DROVIK_VX_Tractor)]
    [InlineData(KrMachine.MachineID.Ostrin_E49_Excavator)]
    [InlineData(KrMachine.MachineID.Ostrin_W50_WheelLoader)]
    [InlineData(KrMachine.MachineID.KR_SUV)]
    public void Each_mirror_shows_who_comes_up_on_its_side(KrMachine.MachineID id)
    {
        KrMachine machine = TakeTheSeat(id);
        KrMachineInteriorMirror[] mirrors = [.. machine.Object.GetAllInChildren<KrMachineInteriorMirror>()];
        Assert.Equal(2, mirrors.Length);
        foreach (KrMachineInteriorMirror mirror in mirrors)
        {
            Vector3 place = machine.MainTransform!.ToLocalPoint(mirror.Transform.Position);
            Camera camera = mirror.GetInChildren<Camera>(includeInactive: true)!;
            camera.Aspect = mirror.aspect;
            Vector3 seen = camera.WorldToView(machine.MainTransform.ToWorldPoint(place + new Vector3(MathF.Sign(place.X) * 1.5f, -1, -15)));
            Assert.True(seen is { Z: > 0, X: > 0 and < 1, Y: > 0 and < 1 }, $"the mirror at {place} shows it at {seen}");
        }
        KrCameraManager.SetCameraTarget(KrCameraManager.GetCameraTargets(KrMachineState.Drive)[0], clearCurrentSelected: true);
        Seconds(0.1f);
        Assert.Empty(machine.Object.GetAllInChildren<KrMachineInteriorMirror>());
        Assert.Empty(Errors);
    }

    [Fact]
    public void Each_track_of_an_excavator_has_a_lever_that_goes_with_it()
    {
        KrMachine excavator = TakeTheSeat(KrMachine.MachineID.Ostrin_E49_Excavator);
        KrMachineInteriorTravelLever[] levers = [.. excavator.Object.GetAllInChildren<KrMachineInteriorTravelLever>()];
        Push("TrackLeft", 1);
        Seconds(2);
        float[] leans = [.. levers.OrderBy(static lever => lever.isRight).Select(static lever => lever.Transform.Up.Z)];
        Push("TrackLeft", 0);
        Assert.Equal(2, leans.Length);
        Assert.True(MathF.Abs(leans[0] - leans[1]) > 0.1f, $"they lean by {leans[0]} and {leans[1]}");
    }

    /// <summary>One of each kind of cab.</summary>
    [Theory]
    [InlineData(KrMachine.MachineID.DROVIK_VX_Tractor)]
    [InlineData(KrMachine.MachineID.Velk_A40_ArticulatedTruck)]
    [InlineData(KrMachine.MachineID.Kobbin_E05_CompactExcavator)]
    [InlineData(KrMachine.MachineID.Ostrin_M18_WheelExcavator)]
    [InlineData(KrMachine.MachineID.Ostrin_W50_WheelLoader)]
    [InlineData(KrMachine.MachineID.Kobbin_S55_SkidSteerLoader)]
    [InlineData(KrMachine.MachineID.TREVA_G85_MotorGrader)]
    [InlineData(KrMachine.MachineID.BR_Z36_Dozer)]
    [InlineData(KrMachine.MachineID.Ostrin_R44_Roller)]
    [InlineData(KrMachine.MachineID.KR_SUV)]
    public void The_driver_has_the_dials_before_him_and_points_through_the_windscreen(KrMachine.MachineID id)
    {
        KrMachine machine = TakeTheSeat(id);
        Camera camera = KrCameraManager.CurrentCamera!;
        camera.Aspect = 16f / 9;
        Vector3 dial = camera.WorldToView(machine.GetInChildren<KrMachineInteriorSpeedometer>()!.Transform.Position);
        Assert.True(dial is { Z: > 0, X: > 0 and < 1, Y: > 0 and < 0.45f }, $"the speed is shown at {dial}");
        Vector3 eye = camera.Transform.Position;
        foreach (float up in new[] { -0.05f, 0.05f, 0.2f })
        {
            Vector3 ahead = eye + (machine.MainTransform!.Forward + up * Vector3.UnitY) * 20;
            bool isHit = Physics.Linecast(eye, ahead, out RayHit hit, 1 << (int)KrLayer.Cockpit, TriggerQuery.Hit);
            Assert.False(isHit, $"the cockpit is in the way {hit.Distance:0.00} m from the eye");
        }
        Assert.Empty(Errors);
    }

    private static KrMachine TakeTheSeat(KrMachine.MachineID id)
    {
        KrMachine machine = Drive(id);
        KrCameraTarget seat = KrCameraManager.GetCameraTargets(KrMachineState.Drive).Find(static view => view is KrCameraTargetInterieur)!;
        KrCameraManager.SetCameraTarget(seat, clearCurrentSelected: true);
        Seconds(0.1f);
        return machine;
    }
}
