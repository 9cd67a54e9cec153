/*
 * Times the reading side alone: the file is encoded once in SetUp, and each run opens those same
 * bytes afresh.
 */
using Kr;
using Kr.FileSystem;

namespace Groundwork.Benchmarks;

/// <summary>Opens the same file, compares its checksums and decodes every piece.</summary>
internal sealed class DataFileRead : DataFileWrite
{
    private byte[] bytes = [];

    public override string Name => "data-file-read";

    public override void SetUp()
    {
        base.SetUp();
        bytes = Encode();
    }

    protected override void Run()
    {
        using var file = new KrProfileFile();
        file.Open(bytes);
        // A failed check ends the benchmark, so no figure is printed for a file that can't be
        // read.
        if (!file.CheckCRC()) throw new InvalidOperationException("The file is damaged.");
        foreach (KrFile.KrFileDataChunk chunk in file.CargoData) chunk.GetData<KrCargoPersistence>();
    }
}
