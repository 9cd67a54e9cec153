/*
 * Drives the machines in the yard one after another against kerb, office and a parked machine and
 * up a hill, then tows two trailers with the tractor. Play switches on until a machine comes round
 * again. Machine is the one in use at the moment, so Place, Ram, Climb and CheckStands work on
 * whichever the player sits in. Each trial begins with Place, which resets the drive, so that no
 * speed is carried over from the one before. Ram and CheckStands measure frame by frame, because a
 * short jolt wouldn't show at the end.
 */
using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

/// <summary>A new player takes out each machine that stands in the yard, and is not careful with it.</summary>
public sealed class DrivesInTheYard : Journey
{
    private static KrMachine Machine => KrMachineManager.CurrentMachine!;

    private static Body Body => Machine.machineController!.Get<Body>()!;

    protected override void Play()
    {
        TakeTheSeat();
        var known = new HashSet<KrMachine>();
        // Add returns false for a machine that is in the set already. With seven machines, the
        // eighth switch comes back to the first and ends the loop.
        while (known.Add(Machine))
        {
            TakeOut();
            KrMachineManager.Instance.SwitchToNextMachine(skipExitCheck: false, skipLoadingscreen: false);
            Until(() => Machine.IsStarted, "the engine runs");
        }
        Check(known.Count == 7,
            $"every machine with an engine has had its turn ({string.Join(", ", known.Select(m => m.data.machineID))})");
        // Tow takes the current machine for the tractor, so this one has to be in use first.
        KrMachineManager.Instance.SwitchMachineInstant(KrMachineManager.Instance.GetMachine(KrMachine.MachineID.DROVIK_VX_Tractor)!);
        Until(() => Machine.IsStarted, "the engine runs");
        Tow(KrMachine.MachineID.KR_SemiTrailer_LowLoader);
        Tow(KrMachine.MachineID.Sundrel_H44_Semitrailer_Halfpipe);
    }

    private void TakeOut()
    {
        Check(Machine.engineAudio, $"{Name} has an engine to hear");
        KrPoint stand = new(Machine.GetPosition(), Machine.GetRotation());
        Pass(1);
        CheckStands("on its stand");
        // From the machine's origin to the front of its trigger box: a centre at 1 and a length of
        // 6 give 4.
        float reach = Machine.machineTrigger!.Center.Z + Machine.machineTrigger.Size.Z / 2;

        float betweenRacks = (Yard.ToolRack.Z + Yard.ArmToolRacks.Z) / 2;
        // Subtracting the reach puts the front of long and short machines at the same line. With a
        // reach of 4 the origin starts at -28 and the front at -32, and the machine is over once
        // its origin has passed -35.
        Ram("kerb", new(reach - 32, betweenRacks), -90, 9, IsOverKerb);
        Check(IsOverKerb(), $"{Name} gets over the kerb ({Machine.GetPosition() - Yard.Middle})");
        Hold(KeyCode.S, 1);
        Pass(3);
        CheckStands("after it has braked");

        Ram("office", new(18 - reach, -20), 90, 4);
        Ram("parked machine", new(-18, -3 - reach), 0, 4);
        Climb();
        Place(stand);
    }

    private static bool IsOverKerb() => Machine.GetPosition().X < Yard.Middle.X - 35;

    /// <summary>Backs up to a trailer on its stand, couples it through the menu and takes it out into the court.</summary>
    private void Tow(KrMachine.MachineID id)
    {
        KrMachine trailer = KrMachineManager.Instance.GetMachine(id)!;
        // Stands 14 ahead of the trailer and faces the same way, so driving backwards leads to it.
        Place(new(trailer.GetPosition() + trailer.MainTransform!.Forward * 14, trailer.GetRotation()));
        KrMachineCouplingActive plate = Machine.GetInChildren<KrMachineCouplingActive>()!;
        Press(KeyCode.S);
        Until(() => plate.IsTriggered, $"{id} is within reach", 15);
        Release(KeyCode.S);
        Until(() => Machine.AbsCurrentSpeed < 0.1f, "the tractor stands", 8);
        PointAtPlace(Machine.GetPosition() + new Vector3(0, 1.5f, 0));
        // The button stays down while the pointer moves to the entry beside it; letting go there
        // chooses it.
        Press(KeyCode.MouseLeft);
        Until(KrUIWindowController.IsContextMenuOpen, "the tractor's menu is open", 4);
        PointAt(Mouse.Position + new Vector2(108, 0));
        Pass(0.3f);
        Release(KeyCode.MouseLeft);
        Until(() => Machine.HasConnectedPassiveCoupling, $"{id} is coupled", 3);
        Pass(2);

        // Noted after coupling and before driving, so that only the towed way counts towards the 5
        // m.
        Vector3 stand = trailer.GetPosition();
        Hold(KeyCode.W, 4);
        Press(KeyCode.D);
        Hold(KeyCode.W, 1);
        Release(KeyCode.D);
        Picture($"{id} towed");
        Hold(KeyCode.S, 1);
        Until(() => Machine.AbsCurrentSpeed < 0.1f, "the train stands", 10);
        Pass(1);
        Check(Vector3.Distance(stand, trailer.GetPosition()) > 5 && trailer.MainTransform.Up.Y > 0.999f,
            $"{id} follows upright ({trailer.GetPosition() - stand}, {trailer.MainTransform.Up})");
        // Frees the tractor for the next trailer.
        plate.ToggleMachineConnection();
        Pass(1);
        Check(!Machine.HasConnectedPassiveCoupling, $"{id} is left behind");
    }

    /// <summary>
    /// Hides the inherited Name, so that the messages tell which machine failed.
    /// </summary>
    private static new string Name => Machine.data.machineID.ToString();

    private void Place(KrPoint point)
    {
        Machine.SetObject(point, SetObjectParams.Reset | SetObjectParams.IgnoreCenterOffset, ResetObjectType.ResetDrive);
        Pass(1);
    }

    /// <summary>Drives full ahead into something. Nothing may throw the machine up, round or back.</summary>
    private void Ram(string what, Vector2 from, float yaw, float seconds, Func<bool>? isOver = null)
    {
        // The second number of from is the way along Z, not a height. Both count from the middle
        // of the yard.
        Place(new(Yard.Middle + new Vector3(from.X, 0.03f, from.Y), Turn.Euler(0, yaw, 0)));
        Press(KeyCode.W);
        float height = 0, upright = 1, speed = 0, spin = 0;
        // Without isOver the comparison is null != true, which holds, so the machine pushes on for
        // the whole time. With it, the loop ends as soon as the obstacle is passed.
        for (int i = 0; i < seconds / FrameLength && isOver?.Invoke() != true; i++)
        {
            Step();
            float now = Body.Velocity.Length();
            // Only a gain within one frame counts, so being stopped by a wall is allowed. From 2
            // to 3.5 m/s in a frame means that the machine was flung away.
            Check(now < speed + 1.2f, $"{Name} is not thrown off the {what} (from {speed} to {now} m/s)");
            speed = now;
            height = MathF.Max(height, Body.Position.Y - Yard.Middle.Y);
            spin = MathF.Max(spin, Body.AngularVelocity.Length());
            upright = MathF.Min(upright, Machine.MainTransform!.Up.Y);
        }
        Release(KeyCode.W);
        Pass(0.5f);
        Check(height < 0.4f && upright > 0.96f && spin < 2.5f,
            $"{Name} keeps its wheels on the ground at the {what} ({height} m up, upright {upright}, spin {spin})");
    }

    /// <summary>Up the steep bank beside the yard; let go half way, the machine stands.</summary>
    private void Climb()
    {
        Place(new(Yard.Middle + new Vector3(-100, 0.05f, -30), Quaternion.Identity));
        Press(KeyCode.W);
        Until(() => Machine.GetPosition().Z > Yard.Middle.Z - 8, $"{Name} climbs the hill", 25);
        Release(KeyCode.W);
        Until(() => Machine.CurrentSpeed < 0.05f, $"{Name} stops on the hill", 8);
        // Up.Y is the cosine of the tilt, so below 0.975 the machine leans by more than about 13
        // degrees.
        Check(Machine.MainTransform!.Up.Y < 0.975f,
            $"{Name} stands on the steep part ({Machine.GetPosition() - Yard.Middle}, {Machine.MainTransform!.Up})");
        Pass(4); // it rocks on its springs
        CheckStands("on the hill");
        Picture($"{Name} hill");
    }

    private void CheckStands(string when)
    {
        // Spans a box around all positions in 60 steps and measures its diagonal. That shows
        // rocking to and fro as well as creeping, where comparing only start and end could miss a
        // machine that swings back.
        Vector3 low = Machine.GetPosition(), high = low;
        for (int i = 0; i < 60; i++)
        {
            Step();
            low = Vector3.Min(low, Machine.GetPosition());
            high = Vector3.Max(high, Machine.GetPosition());
        }
        CheckNear(0, (high - low).Length(), 0.002f, $"the way that {Name} strays in a second {when}");
    }
}
