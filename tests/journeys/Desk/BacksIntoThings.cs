/*
 * Drives a tractor by blind key presses and checks that it doesn't tip over, then lays it on its
 * side and rights it from the menu. HoldAndWatch does the driving and keeps the lowest tilt value
 * in lowestUp, which is set back to 1 before each check's drive. Place gives every blind drive the
 * same start.
 */
using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.UI;

namespace Journeys;

/// <summary>
/// A newcomer backs the tractor from its stand into the hall, and drives about without looking: it stays on its wheels. One that lies on
/// its side says how to get up, and the keyboard is enough for that.
/// </summary>
public sealed class BacksIntoThings : Journey
{
    private const int Drives = 6, TurnsInEach = 15;

    private KrMachine tractor = null!;
    /// <summary>
    /// The height of the tractor's up arrow at its worst: the cosine of the tilt, 1 when level and
    /// 0 on its side. The limit 0.98 is about 11 degrees, 0.7 about 46.
    /// </summary>
    private float lowestUp;

    protected override void Play()
    {
        TakeTheSeat();
        tractor = SitIn(KrMachine.MachineID.DROVIK_VX_Tractor);
        lowestUp = 1;
        HoldAndWatch(KeyCode.S, KeyCode.None, 10);
        Picture("hall");
        Check(lowestUp > 0.98f, $"the tractor stays level at the hall (upright {lowestUp})");
        // The number of the drive seeds its random keys, so a failing drive can be repeated
        // exactly.
        for (int drive = 0; drive < Drives; drive++) DriveBlindly(new Random(drive), drive);
        GetUp();
    }

    private void DriveBlindly(Random random, int drive)
    {
        Place(Quaternion.Identity);
        lowestUp = 1;
        for (int i = 0; i < TurnsInEach; i++)
        {
            // Backwards in one of three turns; left, right and straight on are equally likely.
            KeyCode pedal = random.Next(3) == 0 ? KeyCode.S : KeyCode.W, wheel = random.Next(3) switch
            {
                0 => KeyCode.A,
                1 => KeyCode.D,
                _ => KeyCode.None,
            };
            HoldAndWatch(pedal, wheel, 1 + random.NextSingle() * 3);
        }
        Console.WriteLine($"drive {drive}: upright {lowestUp:0.000} at {tractor.GetPosition() - Yard.Middle:0}");
        Check(lowestUp > 0.7f, $"the tractor stays on its wheels in drive {drive} (upright {lowestUp})");
    }

    private void GetUp()
    {
        // At 88 degrees the up arrow's height is about 0.03, far below the 0.5 asked for.
        Place(Turn.Euler(0, 0, 88));
        Pass(3);
        Check(tractor.MainTransform!.Up.Y < 0.5f, "the tractor lies on its side");
        Picture("fallen");
        PressInTheDark(KrInputManager.KeyMachineMenu);
        Tap(KrInputManager.KeyMachineMenu);
        Pass(1);
        Tap(KeyCode.S);
        Picture("menu");
        Tap(KeyCode.Return);
        Until(() => tractor.MainTransform!.Up.Y > 0.95f, "the tractor stands again", 5);
    }

    /// <summary>A menu that nobody sees would hold the game, and whoever brings the light back with it.</summary>
    private void PressInTheDark(KeyCode key)
    {
        // The key is pressed behind a black screen, where it must not pause the game.
        KrUIWindowController.ShowFadeToBlackWindow("");
        Pass(1);
        Tap(key);
        Pass(0.5f);
        Check(!KrAdministration.GamePaused, "the game goes on in the dark");
        KrUIWindowController.CloseFadeToBlackWindow();
        Pass(1);
    }

    private void Place(Quaternion turn)
    {
        tractor.SetObject(new KrPoint(Yard.Middle + new Vector3(-10, 0.1f, -12), turn), SetObjectParams.Reset, ResetObjectType.ResetDrive);
        Pass(1);
    }

    private void HoldAndWatch(KeyCode pedal, KeyCode wheel, float seconds)
    {
        Press(pedal);
        if (wheel != KeyCode.None) Press(wheel);
        // Counts frames, not real time, and looks at the tilt after every step, so a short lurch
        // isn't missed.
        for (float t = 0; t < seconds; t += FrameLength)
        {
            Step();
            lowestUp = MathF.Min(lowestUp, tractor.MainTransform!.Up.Y);
        }
        Release(pedal);
        if (wheel != KeyCode.None) Release(wheel);
    }
}
