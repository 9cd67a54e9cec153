/*
 * Has an excavator take one bite and tip it out beside itself, while the sound of the whole run is
 * recorded. ExcavatorDriver moves the arm to given poses, and Dig strings those poses into one
 * cut. The ground's volume is compared with the bucket when it is full and again when it is empty;
 * last, the recording is saved and its peak checked.
 */
using System.Numerics;
using Kr.Content.Sounds;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Sound;

namespace Journeys;

/// <summary>An excavator digs and tips out, by the keyboard; no earth is made or lost. What is heard goes to out/MovesEarth.wav.</summary>
public sealed class MovesEarth : EarthJourney
{
    private KrMachine excavator = null!;
    private ExcavatorDriver driver = null!;
    private KrDiggingComponent bucket = null!;

    protected override void Begin()
    {
        // Sounds are registered before the base builds its part, and the sound manager is added
        // after it.
        AllSounds.Register();
        base.Begin();
        new SceneObject("sound").Add<KrSoundManager>();
    }

    protected override void Play()
    {
        using var sound = new SoundRecording();
        Open();
        excavator = Take(KrMachine.MachineID.Ostrin_E49_Excavator);
        excavator.SetMachineState(KrMachineState.Function1);
        bucket = excavator.GetInChildren<KrDiggingComponent>()!;
        // The driver is handed Step so that it can let the game run on while the arm moves.
        driver = new ExcavatorDriver(excavator, Step);
        Look(new(9, 3, 4), new(0, 1, 7));
        double before = Earth;
        Dig(depth: 0);
        Check(bucket.FillState > 0.9f, "the bucket is full");
        CheckNear((float)bucket.CurrentFillAmount, (float)(before - Earth), 0.02f, "cubic metres that the ground lost");
        driver.Swing(90);
        driver.Reach(7, 4, -20, 3);
        Look(new(12, 3, 8), new(6, 2, 0));
        Picture("tips");
        Until(() => bucket.FillState == 0, "the bucket is empty");
        CheckNear(0, (float)(before - Earth), 0.02f, "cubic metres lost");
        // Saved before the peak is checked, so the recording can be listened to even when that
        // check fails.
        sound.SaveWave(Path.Combine(Harness.OutFolder, "MovesEarth.wav"));
        Console.WriteLine($"sound: mean {sound.Level:0.0} dB, peak {sound.Peak:0.0} dB");
        Check(sound.Peak < -3, $"nothing comes near the loudspeakers' limit ({sound.Peak} dB)");
    }

    /// <summary>
    /// One bite: down to the ground, a pull inwards, a curl and a lift. The depth lowers the first
    /// four poses: 0.5 would bring the third from 1 to 0.5. The final lift ignores it and ends at 4
    /// however deep the cut was.
    /// </summary>
    private void Dig(float depth)
    {
        driver.Reach(8.5f, 2.5f - depth, -85);
        driver.Reach(8.2f, 1.3f - depth, -85);
        driver.Reach(6.4f, 1 - depth, -110);
        Picture("cuts");
        driver.Reach(5.6f, 1.3f - depth, -165);
        driver.Reach(6, 4, -165);
        Picture("lifts");
    }
}
