using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Xunit.Abstractions;

namespace Game.Tests;

public sealed class DrivingTests(ITestOutputHelper output) : DrivingFixture
{
    private static readonly Vector3 plate = new(0, 1.22f, -3.855f);

    private static (KrVehicle Tractor, KrTrailer Trailer) RoadTrain(Vector3 at, Quaternion turn)
    {
        KrVehicle tractor = Tractor(at, turn);
        KrTrailer trailer = Semitrailer(at + Vector3.Transform(plate with { Y = 0 }, turn), turn);
        Drive(tractor);
        Assert.True(trailer.GetInChildren<KrMachineCouplingPassive>()!.ConnectCoupling(tractor.GetInChildren<KrMachineCouplingActive>()));
        return (tractor, trailer);
    }

    private static void Drive(KrVehicle tractor, float throttle, float brake)
    {
        Vector3 place = BodyOf(tractor).Position, ahead = tractor.MainTransform!.Forward;
        float steer = Math.Clamp(-0.1f * place.X - 2 * ahead.X, -1, 1);
        Pedals(tractor, throttle, brake, steer, throttle == 0 && SpeedOf(tractor) < 1.8f ? KrVehicleData.GearPark : KrVehicleData.GearDrive);
    }

    [Fact]
    public void A_train_of_40_tonnes_takes_bumps_at_80_and_stops_in_a_straight_line()
    {
        Ground(-1, 40, static (x, z) => z is < 600 or > 680 ? 0 : 0.03f * (1 - MathF.Cos(z * MathF.Tau / 8)) * (x < 0 ? 1 : 0.5f));
        (KrVehicle tractor, KrTrailer trailer) = RoadTrain(new(0, 0, 5), Quaternion.Identity);
        float time = 0, lean = 0, hop = 0;
        while (BodyOf(tractor).Position.Z < 700 && time < 120)
        {
            Drive(tractor, SpeedOf(tractor) < 80 ? 1 : 0.1f, 0);
            Frames(1);
            time += Clock.Step;
            if ((int)(time / Clock.Step) % 150 == 0)
                output.WriteLine($"{time:F0} s {SpeedOf(tractor):F1} km/h gear {tractor.machineController!.data[KrVehicleChannel.Gear]} rpm {tractor.machineController.data[KrVehicleChannel.EngineRpm] / 1000} z {BodyOf(tractor).Position.Z:F0} x {BodyOf(tractor).Position.X:F2}");
            lean = MathF.Max(lean, MathF.Abs(MathF.Asin(trailer.MainTransform!.Right.Y)) * 180 / MathF.PI);
            hop = MathF.Max(hop, MathF.Abs(BodyOf(trailer).Velocity.Y));
        }
        float from = SpeedOf(tractor), at = BodyOf(tractor).Position.Z;
        while (MathF.Abs(SpeedOf(tractor)) > 0.05f && time < 140) { Drive(tractor, 0, 1); Frames(1); time += Clock.Step; }
        float way = BodyOf(tractor).Position.Z - at;
        float fold = MathF.Acos(MathF.Min(1, Vector3.Dot(tractor.MainTransform!.Forward, trailer.MainTransform!.Forward))) * 180 / MathF.PI;
        output.WriteLine($"from {from} km/h in {way} m, lean {lean}, hop {hop}, fold {fold}, x {BodyOf(tractor).Position.X}");
        Vector3 stopped = BodyOf(tractor).Position;
        Frames(300);
        output.WriteLine($"6 s after: {(BodyOf(tractor).Position - stopped) * 1000} mm");
        Assert.Equal(80, from, 1.5f);
        Assert.InRange(way, 30, 45);
        Assert.True(lean < 3 && fold < 1 && MathF.Abs(BodyOf(tractor).Position.X) < 0.5f);
    }

    [Fact]
    public void A_train_stands_on_a_slope_and_starts_there()
    {
        const float Angle = 15;
        float rise = MathF.Tan(Angle * MathF.PI / 180);
        Ground(-2, 4, (_, z) => z * rise);
        (KrVehicle tractor, KrTrailer trailer) = RoadTrain(new(0, 10 * rise, 10), Turn.Euler(-Angle, 0, 0));
        for (int i = 0; i < 100; i++) { Drive(tractor, 0, 0); Frames(1); }
        Vector3 stood = BodyOf(tractor).Position;
        for (int i = 0; i < 500; i++) { Drive(tractor, 0, 0); BodyOf(tractor).WakeUp(); Frames(1); }
        output.WriteLine($"crept {(BodyOf(tractor).Position - stood) * 1000} mm");
        float back = 0;
        for (int i = 0; i < 250; i++)
        {
            Drive(tractor, 1, 0);
            Frames(1);
            back = MathF.Min(back, SpeedOf(tractor));
            if (i % 25 == 0) output.WriteLine($"{i * 0.02f:F1} s {SpeedOf(tractor):F2} km/h held {tractor.machineController!.IsHeld}");
        }
        output.WriteLine($"rolls back at {back} km/h, then {SpeedOf(tractor)}");
        Assert.True(back > -0.5f && SpeedOf(tractor) > 1);
    }
}
