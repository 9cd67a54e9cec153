/*
 * Sends a machine against an obstacle at a given speed and checks that it gains no undue speed,
 * comes to rest and stays upright. One method serves all cases: the strings choose machine and
 * obstacle, 500 frames cover the approach and the crash, and 300 more with the brake on let it
 * settle before its position is compared over another 100.
 */
using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

/// <summary>Whatever a machine runs into, nothing gets faster by it, and it stays on its wheels.</summary>
public sealed class DrivingCrashTests : DrivingFixture
{
    [Theory]
    [InlineData("Tractor", "kerb", 40)]
    [InlineData("Tractor", "kerb on one side", 40)]
    [InlineData("Tractor", "wall", 60)]
    [InlineData("Tractor", "half a wall", 60)]
    [InlineData("Tractor", "parked excavator", 50)]
    [InlineData("Dumper", "kerb", 40)]
    [InlineData("Dumper", "wall", 50)]
    [InlineData("Dumper", "half a wall", 50)]
    [InlineData("Dumper", "drop", 50)]
    [InlineData("Excavator", "kerb", 4)]
    [InlineData("Excavator", "wall", 4)]
    public void A_crash_ends_quietly(string who, string what, float speed)
    {
        Ground(-3, 12, (_, z) => what == "drop" && z > 20 ? -1 : 0);
        if (what == "kerb") Wall(new(0, 0, 30), new(20, 0.15f, 20));
        if (what == "kerb on one side") Wall(new(5, 0, 30), new(10, 0.15f, 20));
        if (what == "wall") Wall(new(0, 0, 30), new(20, 3, 4));
        if (what == "half a wall") Wall(new(5.5f, 0, 30), new(10, 3, 4));
        // The slow excavator starts 6 m before the obstacle's near face; the others get a run-up.
        Vector3 start = new(0, 0, who == "Excavator" ? (what == "kerb" ? 14 : 22) : -30);
        KrVehicle machine = who == "Tractor" ? Tractor(start, plate: 0) : who == "Dumper" ? Dumper(start) : Excavator(start);
        if (what == "parked excavator") Excavator(new(1, 0, 30));
        Drive(machine);
        // An enabled lever input would compete with the values set below.
        if (machine.GetInChildren<KrTrackInput>() is { } levers) levers.Enabled = false;
        Frames(50);

        float fastest = 0;
        if (machine.machineController is KrTrackController tracks) tracks.leftInputValue = tracks.rightInputValue = 1;
        else foreach (Body body in machine.Object.GetAllInChildren<Body>()) body.Velocity = new(0, 0, speed / 3.6f);
        for (int i = 0; i < 500; i++)
        {
            if (machine.driveType != KrMachineDriveType.Track) Pedals(machine, i < 250 ? 1 : 0, 0);
            Frames(1);
            fastest = MathF.Max(fastest, BodyOf(machine).Velocity.Length() * 3.6f);
        }
        if (machine.machineController is KrTrackController stopped) stopped.leftInputValue = stopped.rightInputValue = 0;
        Pedals(machine, 0, 1);
        Frames(300);
        Vector3 stood = BodyOf(machine).Position;
        Frames(100);
        Assert.True(fastest < speed + 25, $"up to {fastest} km/h");
        Assert.True(Vector3.Distance(stood, BodyOf(machine).Position) < 0.0002f, "it does not come to rest");
        // The lower limit leaves room for the drop of 1 m.
        Assert.InRange(stood.Y - Height, -1.1f, 0.3f);
        Assert.True(machine.MainTransform!.Up.Y > 0.9f, "it has fallen over");
    }
}
