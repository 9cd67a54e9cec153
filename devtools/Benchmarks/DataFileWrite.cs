/*
 * Fills one profile file with 300 cargo entries in SetUp, after which each Run writes that same
 * file to a fresh memory stream. Encode hands back the bytes, so a derived class can use the
 * encoded form too.
 */
using System.Numerics;
using Kr;
using Kr.FileSystem;

namespace Groundwork.Benchmarks;

/// <summary>Encodes a data file with 300 pieces of cargo.</summary>
internal class DataFileWrite : Benchmark
{
    private readonly KrProfileFile file = new();

    public override string Name => "data-file-write";

    public override void SetUp()
    {
        file.Create("");
        for (int i = 0; i < 300; i++)
        {
            // Entries 0, 3, 6 and so on are mission objects, 100 of the 300, so both values of the
            // flag get written.
            file.CargoData.Add(new KrCargoPersistence
            {
                cargoID = "Pallet_Bricks", cargoUID = Guid.NewGuid().ToString(), currentPosition = new Vector3(i),
                isMissionObject = i % 3 == 0, missionID = "Mission",
            });
        }
    }

    protected override void Run() => Encode();

    protected byte[] Encode()
    {
        using var stream = new MemoryStream();
        file.Write(stream);
        return stream.ToArray();
    }
}
