/*
 * Drives a wheel loader by key presses through one full load and compares the ground with the
 * bucket twice. The first check, with the bucket full, wants the ground's loss to equal the
 * bucket's content; the second, with the bucket empty, wants no loss at all. Both rest on the
 * volume read after the heap was laid and before the loader moves.
 */
using System.Numerics;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Journeys;

/// <summary>A wheel loader drives into a heap of gravel until its bucket is full, backs out and tips it beside.</summary>
public sealed class LoadsFromAHeap : EarthJourney
{
    protected override void Play()
    {
        Open();
        Heap(Field + new Vector3(0, 0, 12), 2.4f, GroundType.GRAVEL);
        KrMachine loader = Take(KrMachine.MachineID.Ostrin_W50_WheelLoader);
        KrDiggingComponent bucket = loader.GetInChildren<KrDiggingComponent>()!;
        double before = Earth;
        Look(new(10, 3, 4), new(0, 1, 7));

        Press(KeyCode.W);
        Until(() => bucket.FillState > 0.95f, "the bucket is full");
        Check(bucket.ContainedMaterial == GroundType.GRAVEL_CARGO, "it holds gravel");
        CheckNear((float)bucket.CurrentFillAmount, (float)(before - Earth), 0.05f, "cubic metres that the heap lost");
        Picture("full");
        // W is still down here, so the loader keeps pushing into the heap while LeftArrow is held.
        Hold(KeyCode.LeftArrow, 1);
        Release(KeyCode.W);
        // UpArrow stays down through the whole three seconds of reversing.
        Press(KeyCode.UpArrow);
        Hold(KeyCode.S, 3);
        Release(KeyCode.UpArrow);
        Until(() => loader.AbsCurrentSpeed < 1, "the loader stands", 20);
        // Look takes points relative to the field, so the field's origin is subtracted from the
        // loader's position.
        Vector3 place = loader.GetPosition() - Field;
        Look(place + new Vector3(9, 3, 6), place + new Vector3(0, 2, 3));
        Press(KeyCode.RightArrow);
        Until(() => bucket.FillState < 0.6f, "the bucket tips out");
        Picture("tips");
        // Waits for exactly zero, because the check that follows has no term for soil left in the
        // bucket.
        Until(() => bucket.FillState == 0, "the bucket is empty");
        CheckNear(0, (float)(before - Earth), 0.05f, "cubic metres lost");
    }
}
