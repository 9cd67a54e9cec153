using System.Numerics;
using Kr;
using Kr.Content.World.TestTrack;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>
/// An excavator digs, a truck gathers speed, two ram a wall, and then all engines are off: each is heard as what it is.
/// </summary>
public sealed class HearsTheWork : SoundJourney
{
    /// <summary>
    /// Loudness units that digging adds to the same arm in the air, falling soil to the lifted arm, and a fast truck to one that idles.
    /// </summary>
    private const float Digging = 2, Tipping = 1, Speeding = 3;

    /// <summary>Loudness units that a truck which rams a wall is louder than digging.</summary>
    private const float Crashing = 3;

    /// <summary>Km/h, and those that are lost in a frame when a machine hits what doesn't give way.</summary>
    private const float Fast = 60, HardStop = 4;

    private const double MostAlike = 0.8;

    private float digging;

    protected override void PlayAndListen()
    {
        TakeTheSeat();
        KrQualitySettings.MusicVolume = 0;
        Dig();
        Speed();
        Crash();
        Sit(KrMachine.MachineID.Velk_A40_ArticulatedTruck, new(-10, 0.05f, -20), heading: 90);
        Crash();
        Rest();
    }

    private void Dig()
    {
        Sit(KrMachine.MachineID.Ostrin_E49_Excavator, new(63.5f, 0.1f, 10), heading: 0);
        Tap(KeyCode.Tab);
        Until(static () => Machine.currentMachineState == KrMachineState.Function1, "the excavator works");
        var driver = new ExcavatorDriver(Machine, Step);
        float inTheAir = Pull(height: 3.5f), inTheEarth = Pull(height: 0.9f);
        digging = inTheEarth;
        Expect(inTheEarth > inTheAir + Digging, $"digging ({inTheEarth:0.0} LU) is heard over the arm ({inTheAir:0.0} LU)");
        float lifting = LoudnessOf("arm lifts", () => driver.Reach(7, 3, -165));
        Press(KeyCode.RightArrow);
        Until(() => HasBegun("pour_", 0, Now), "the bucket is emptied");
        float tipping = LoudnessOf("soil falls", () => Pass(1));
        Release(KeyCode.RightArrow);
        Expect(tipping > lifting + Tipping, $"falling soil ({tipping:0.0} LU) is heard over the arm ({lifting:0.0} LU)");

        float Pull(float height)
        {
            driver.Reach(8.3f, height + 0.6f, -85);
            return LoudnessOf($"bucket at {height} m", () =>
            {
                driver.Reach(8.2f, height, -85);
                driver.Reach(6.2f, height - 0.2f, -110);
                driver.Reach(5.8f, height + 0.4f, -165, 3);
            });
        }
    }

    private void Speed()
    {
        Sit(KrMachine.MachineID.DROVIK_VS_P33_Dumper, new(8, 0.05f, -43.3f), heading: 90);
        float idle = LoudnessOf("truck idles", () => Pass(3));
        Press(KeyCode.W);
        Until(static () => Machine.CurrentSpeed > Fast, "the truck is fast", 20);
        float fast = LoudnessOf("truck is fast", () => Pass(1.5f));
        Release(KeyCode.W);
        Expect(fast > idle + Speeding, $"speed ({fast:0.0} LU) is heard over the idling engine ({idle:0.0} LU)");
    }

    /// <summary>The office's front, beside the court.</summary>
    private void Crash()
    {
        const float Wall = 18, RunUp = 9, Soon = 0.3f;
        float reach = Machine.machineTrigger!.Center.Z + Machine.machineTrigger.Size.Z / 2;
        Put(new(Wall - reach - RunUp, 0.05f, -20), heading: 90);
        Pass(1);
        Press(KeyCode.W);
        float last = 0;
        Until(() =>
        {
            float lost = last - Machine.CurrentSpeed;
            last = Machine.CurrentSpeed;
            return lost > HardStop;
        }, "the truck hits the office");
        Release(KeyCode.W);
        float hit = Now, crash = LoudnessOf("it has hit", () => Pass(Soon));
        Expect(crash > digging + Crashing, $"a crash ({crash:0.0} LU) is heard over digging ({digging:0.0} LU)");
        Expect(HasBegun("impact_", hit - Soon, hit + Soon), $"the crash of {Machine.data.machineID} is heard");
    }

    private void Rest()
    {
        Machine.DeactivateMachine();
        Pass(9);
        Expect(HasBegun("/stop", Now - 10, Now), "the engine runs down when it is switched off");
        double likeness = LikenessOfEars(6);
        Console.WriteLine($"likeness of the ears: {likeness:0.00}");
        Expect(likeness < MostAlike, $"the world lies round the listener ({likeness:0.00})");
    }
}
