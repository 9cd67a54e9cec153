/*
 * Spawns machines on open ground and drives them through simulated keys. Play runs two tows, two
 * bends and a turn on the spot, one after another. They share the machine field, which Take
 * replaces, so a key pressed after a scene still reaches the machine that scene took. The tows and
 * bends wait for measured states such as speed or contact with the coupling, and every key is let
 * go before the next scene begins.
 */
using System.Numerics;
using Kr;
using Kr.Content.Machines;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>
/// The player drives with the keyboard: backs a tractor up to a trailer and tips it, and takes the other machines round bends.
/// </summary>
public sealed class DrivesTheFleet : Journey
{
    private const float Ground = 10;

    private OpenGround ground = null!;
    private KrMachine machine = null!;

    protected override void Begin()
    {
        // Between z 100 and 130 the ground ripples with a period of 5 and a height of up to 0.08:
        // at z 102.5 the cosine is -1, which adds 0.04 * 2. At 100 and 130 the cosine is 1, so the
        // ripples meet the plain without a step.
        ground = new OpenGround(-3, 8, static (_, z) => Ground + (z is > 100 and < 130 ? 0.04f * (1 - MathF.Cos(z * MathF.Tau / 5)) : 0));
        KrTextManager.Init(force: true);
        BuildManagers();
    }

    protected override void Play()
    {
        AwaitManagers();
        Tow(KrMachine.MachineID.Sundrel_H44_Semitrailer_Halfpipe);
        Tow(KrMachine.MachineID.KR_SemiTrailer_LowLoader);
        GoRoundABend(KrMachine.MachineID.Velk_A40_ArticulatedTruck, 4);
        // The truck from the bend above is still the current machine and stands by now, so this
        // key tips it.
        Hold(KeyCode.UpArrow, 9);
        PictureOf(machine, "tips", new(14, 6, 6), new(0, 2.5f, 0));
        GoRoundABend(KrMachine.MachineID.Quist_C11_Compactor, 3);
        TurnOnTheSpot();
    }

    private void Take(KrMachine.MachineID id, float z)
    {
        if (machine) machine.Object.Destroy();
        machine = Spawn(id, new(0, Ground, z));
        TakeControl(machine);
    }

    private void Tow(KrMachine.MachineID id)
    {
        // Take destroys only the machine in the field, so the trailer is kept here and destroyed
        // when the tow ends.
        KrMachine trailer = Spawn(id, new(0, Ground, -10));
        Take(KrMachine.MachineID.DROVIK_VX_Tractor, 2);
        Pass(1);
        PictureOf(machine, $"{id} waits", new(-12, 5, 10), new(0, 1.5f, -4));
        KrMachineCouplingActive plate = machine.GetInChildren<KrMachineCouplingActive>()!;
        Press(KeyCode.S);
        Until(() => plate.IsTriggered, "the trailer is within reach");
        Release(KeyCode.S);
        Press(KeyCode.W);
        // Speed is negative in reverse, so W brakes until it rises above -0.2; holding the key
        // longer would pull the tractor off the plate.
        Until(() => machine.CurrentSpeed > -0.2f, "the tractor stops");
        Release(KeyCode.W);
        plate.ToggleMachineConnection();
        Pass(1.5f);

        Press(KeyCode.W);
        Until(() => machine.CurrentSpeed > 30, "the train drives", 15);
        Hold(KeyCode.D, 1.2f);
        PictureOf(machine, $"{id} in a bend", new(-10, 7, 14), new(0, 1, -3));
        Release(KeyCode.W);
        Hold(KeyCode.S, 1.2f);
        Until(() => machine.AbsCurrentSpeed < 0.05f, "the train stands", 20);
        // The low loader is moved by the opposite arrow key.
        Hold(id == KrMachine.MachineID.KR_SemiTrailer_LowLoader ? KeyCode.DownArrow : KeyCode.UpArrow, 8);
        PictureOf(machine, $"{id} tipped", new(-12, 6, 2), new(0, 2, -7));
        trailer.Object.Destroy();
    }

    private void GoRoundABend(KrMachine.MachineID id, float seconds)
    {
        Take(id, 0);
        Press(KeyCode.W);
        Press(KeyCode.D);
        Pass(seconds);
        PictureOf(machine, $"{id} in a bend", new(-8, 6, 11), new(0, 1.3f, 1));
        Release(KeyCode.W);
        Release(KeyCode.D);
        Hold(KeyCode.S, 0.5f);
        Until(() => machine.AbsCurrentSpeed < 0.05f, "it stands", 20);
    }

    private void TurnOnTheSpot()
    {
        Take(KrMachine.MachineID.Ostrin_E49_Excavator, 0);
        Vector3 place = machine.GetPosition();
        Press(KeyCode.Q);
        Press(KeyCode.C);
        Pass(3);
        PictureOf(machine, "turns on the spot", new(-10, 6, 9), new(0, 2, 0));
        Release(KeyCode.Q);
        Release(KeyCode.C);
        CheckNear(0, Vector3.Distance(place, machine.GetPosition()), 0.2f, "the way it moved");
        // For a level machine this is the cosine of its angle to the z axis: below 0.5 means more
        // than 60 degrees away.
        Check(machine.MainTransform!.Forward.Z < 0.5f, "it has turned");
    }
}
