/*
 * Produces pictures of soil tipped from a skid steer loader, three buckets into a truck's bed and
 * a fourth onto the ground. Fill puts soil into the bucket directly, so nothing is dug, and
 * LoaderDriver does the driving and tipping. Play makes no check of its own on the amounts: the
 * printed lines and the pictures are the result.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Scene.Terrain;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Journeys;

/// <summary>A small loader tips one bucket after another into a truck, and one on the ground: each can be seen where it lies.</summary>
public sealed class SeesWhatItMoved : EarthJourney
{
    protected override void Play()
    {
        Open();
        KrBulkCargoComponent bed = Spawn(Ostrin_T66_Dumper6x4, Field + new Vector3(0, 0, 8), 90).GetInChildren<KrBulkCargoComponent>()!;
        KrMachine loader = Take(Kobbin_S55_SkidSteerLoader, new(0, 0, -6));
        var driver = new LoaderDriver(loader, Step);
        KrDiggingComponent bucket = loader.GetInChildren<KrDiggingComponent>()!;
        Pass(1);
        // Relative to the field, as Look expects it.
        Vector3 truck = bed.Middle - Field;
        for (int i = 1; i <= 3; i++)
        {
            Fill(bucket);
            // Aims 1.1 m short of the bed's middle, on the side the loader comes from.
            driver.TipAt(bed.Middle - 1.1f * Vector3.UnitZ, 0, 1);
            Pass(2);
            Console.WriteLine($"{i}: {bed.CurrentFillAmount:0.00} m³, highest {Highest(bed):0.00} m");
            Look(truck + new Vector3(2, 4.2f, -7), truck);
            Picture($"bed {i}");
        }
        Fill(bucket);
        Vector3 ground = Field + new Vector3(-7, 0, 0);
        // Goes to a point 9 m before the place first, so that the tipping starts from a straight
        // approach.
        driver.Go(ground - 9 * Vector3.UnitZ, 0);
        driver.TipAt(ground, 0, 0.35f);
        Pass(2);
        Look(new(-7, 3.4f, -8), new(-7, 0, 0));
        Picture("ground");
    }

    private static void Fill(KrDiggingComponent bucket)
    {
        bucket.ContainedMaterial = GroundType.SOIL_CARGO;
        bucket.FillState = 0.9f;
    }

    /// <summary>
    /// The highest texel of the bed's own top terrain layer, which shows the load growing in height
    /// and not just in amount. The bed must already have its terrain.
    /// </summary>
    private static float Highest(KrBulkCargoComponent bed) => bed.terrain!.TopTerrain.encodedColorArray.Max(static texel => texel.height);
}
