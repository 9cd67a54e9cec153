/*
 * Feeds damaged container files to the reader and checks that they end in a known exception or a
 * value, within a fixed amount of memory. File builds one whole file in memory, Damage returns a
 * changed copy, and ReadAll opens it and unpacks the first entry of three lists. A separate test
 * nests lists so deeply that the size of the thread's stack decides the outcome, and runs its two
 * halves through OnStackOf.
 */
using System.Numerics;
using Kr.Engine;
using Kr.FileSystem;

namespace Game.Tests;

/// <summary>
/// Damaged files: an error that can be caught or a value, but no crash, no endless work and no memory beyond the file's size.
/// </summary>
public class FilesFuzzTests
{
    [Fact]
    public void Damaged_files_do_no_harm()
    {
        byte[] whole = File();
        // The fixed seed repeats the same damage in every run, so a failure can be looked into
        // again.
        var random = new Random(7);
        int refused = 0, noticed = 0;
        for (int i = 0; i < 5_000; i++)
        {
            byte[] damaged = Damage(whole, random);
            long before = GC.GetAllocatedBytesForCurrentThread();
            // Either the reading throws and counts as refused, or it finishes and the checksums
            // may notice the damage. Any other kind of exception fails the test.
            try { noticed += ReadAll(damaged) ? 0 : 1; }
            catch (Exception e) when (e is SerializerException or EndOfStreamException or ArgumentException) { refused++; }
            // Limits each attempt to 1 MB on this thread. A damaged length must not be trusted to
            // set the size of a buffer.
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1 << 20);
        }
        // Both ways out must be taken often, otherwise the damage would exercise just one of them.
        Assert.InRange(refused, 500, 4_500);
        Assert.InRange(noticed, 500, 4_500);
    }

    /// <summary>A thread with a large stack can read what is too deep for others. A full stack ends the program.</summary>
    [Fact]
    public void Lists_that_lie_too_deep_in_each_other_are_damaged()
    {
        // Declared outside because it is opened on the large stack and then checked again on the
        // small one, where CheckCRC has to answer false instead of overflowing.
        var file = new KrProfileFile();
        OnStackOf(megabytes: 64, () =>
        {
            var deep = new KrProfileFile();
            deep.Create("");
            KrFile.KrFileDataList list = deep.ProfileData;
            for (int depth = 0; depth < 20_000; depth++) list = list.AddSublist();
            list.Add("");
            using var stream = new MemoryStream();
            deep.Write(stream);
            file.Open(stream.ToArray());
            Assert.True(file.CheckCRC());
        });
        OnStackOf(megabytes: 1, () => Assert.False(file.CheckCRC()));
    }

    private static void OnStackOf(int megabytes, Action work)
    {
        Exception? thrown = null;
        // An exception that escapes a thread ends the process, so it is caught there and examined
        // after Join.
        var thread = new Thread(() => thrown = Record.Exception(work), megabytes << 20);
        thread.Start();
        thread.Join();
        Assert.Null(thrown);
    }

    private static byte[] File()
    {
        var file = new KrProfileFile();
        file.Create("");
        file.ProfileData.Add(Enumerable.Range(0, 50).ToDictionary(i => "name " + i, i => new List<Vector3> { new(i), new(-i) }));
        file.CargoData.Add(Enumerable.Range(0, 50).Select(i => i.ToString()).ToList());
        file.LocationData.Add(new Mesh { Vertices = new Vector3[50], Normals = new Vector3[50], Indices = new int[30] });
        using var stream = new MemoryStream();
        file.Write(stream);
        return stream.ToArray();
    }

    private static byte[] Damage(byte[] whole, Random random)
    {
        byte[] damaged = [.. whole];
        int at = random.Next(whole.Length);
        // Flips one bit, cuts off the end, or overwrites four bytes with an extreme number such as
        // a damaged length or position might hold. The cut may leave no bytes at all.
        switch (random.Next(3))
        {
            case 0:
                damaged[at] ^= (byte)(1 << random.Next(8));
                return damaged;
            case 1:
                return damaged[..at];
            default:
                int[] wild = [-1, int.MaxValue, int.MinValue, 0x10000000, random.Next()];
                // The start is held back to four bytes before the end, because TryWriteBytes
                // writes nothing when the number does not fit.
                BitConverter.TryWriteBytes(damaged.AsSpan(Math.Min(at, whole.Length - 4)), wild[random.Next(wild.Length)]);
                return damaged;
        }
    }

    /// <summary>Reads everything; false when the checksums tell of the damage.</summary>
    private static bool ReadAll(byte[] bytes)
    {
        using var file = new KrProfileFile();
        file.Open(bytes);
        // The result is kept and not acted upon at once, so that the payloads are unpacked even
        // when the checksums are wrong. A damaged list may have lost its entry, hence the null
        // checks.
        bool isWhole = file.CheckCRC();
        file.ProfileData[0]?.GetData<Dictionary<string, List<Vector3>>>();
        file.CargoData[0]?.GetData<List<string>>();
        file.LocationData[0]?.GetData<Mesh>();
        return isWhole;
    }
}
