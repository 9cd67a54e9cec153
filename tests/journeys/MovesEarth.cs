/*
 * Digs one bucket of earth and tips it out beside the hole, weighing the ground's total before and
 * after. Play takes the machine and fills the fields that Dig relies on, so Dig cannot run
 * earlier.
 */
using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;

namespace Journeys;

/// <summary>An excavator digs and tips out, by the keyboard; no earth is made or lost.</summary>
public sealed class MovesEarth : EarthJourney
{
    private KrMachine excavator = null!;
    private ExcavatorDriver driver = null!;
    private KrDiggingComponent bucket = null!;

    protected override void Play()
    {
        Open();
        excavator = Take(KrMachine.MachineID.Ostrin_E49_Excavator);
        excavator.SetMachineState(KrMachineState.Function1);
        bucket = excavator.GetInChildren<KrDiggingComponent>()!;
        driver = new ExcavatorDriver(excavator, Step);
        Look(new(9, 3, 4), new(0, 1, 7));
        double before = Earth;
        Dig(depth: 0);
        Check(bucket.FillState > 0.9f, "the bucket is full");
        // What left the ground must be in the bucket, to within 0.02 cubic metres.
        CheckNear((float)bucket.CurrentFillAmount, (float)(before - Earth), 0.02f, "cubic metres that the ground lost");
        driver.Swing(90);
        driver.Reach(7, 4, -20, 3);
        Look(new(12, 3, 8), new(6, 2, 0));
        Picture("tips");
        Until(() => bucket.FillState == 0, "the bucket is empty");
        // Now that the bucket is empty, the ground's total must be back at its first value.
        CheckNear(0, (float)(before - Earth), 0.02f, "cubic metres lost");
    }

    private void Dig(float depth)
    {
        // The arm comes in from 8.5 to 5.6 while the bucket curls from -85 to -165. The depth
        // lowers these four points, but not the last lift to 4.
        driver.Reach(8.5f, 2.5f - depth, -85);
        driver.Reach(8.2f, 1.3f - depth, -85);
        driver.Reach(6.4f, 1 - depth, -110);
        Picture("cuts");
        driver.Reach(5.6f, 1.3f - depth, -165);
        driver.Reach(6, 4, -165);
        Picture("lifts");
    }
}
