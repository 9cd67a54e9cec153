/*
 * Fixes the byte layout of the container files and checks that what is written can be read again.
 * Create and Write give a file and its bytes without touching the disk, and UInt32At follows the
 * positions stored in them from the header to the lists and on to the chunks. Other tests go
 * through a temporary path, which Dispose deletes. They cover older headers, failed writes,
 * version numbers and payloads that grow too large when unpacked.
 */
using System.Text;
using Kr.FileSystem;

namespace Game.Tests;

public sealed class FilesContainerTests : IDisposable
{
    private readonly string path = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());

    public void Dispose() => File.Delete(path);

    [Fact]
    public void An_empty_file_is_a_header_and_its_lists()
    {
        KrProfileFile file = Create<KrProfileFile>();
        byte[] bytes = Write(file);

        file.GetVersion(out int main, out int sub);
        // The header and the root list with its 11 positions take 100 bytes, the 11 empty lists 22
        // each and the end 8: 100 + 242 + 8 = 350.
        Assert.Equal(350, bytes.Length);
        // Eight bytes of signature are followed by the two version numbers, two zero bytes and
        // twice the position 38, where the root list begins. The time stamp fills bytes 26 to 33,
        // and the file length stands at 34.
        Assert.Equal([0x89, (byte)'k', (byte)'r', (byte)'p', 0x0D, 0x0A, 0x1A, 0x0A, (byte)main, 0, 0, 0, (byte)sub, 0, 0, 0, 0, 0,
            38, 0, 0, 0, 38, 0, 0, 0], bytes[..26]);
        Assert.InRange(DateTime.Now - new DateTime(BitConverter.ToInt64(bytes, 26)), TimeSpan.Zero, TimeSpan.FromMinutes(1));
        Assert.Equal(350u, UInt32At(bytes, 34));
        Assert.Equal("\0\0\0\0LIST\x0B\0\0\0\0\0\0\0\0\0", Encoding.ASCII.GetString(bytes, 38, 18));
        for (int i = 0; i < 11; i++)
        {
            int position = (int)UInt32At(bytes, 56 + 4 * i);
            Assert.Equal(100 + 22 * i, position);
            Assert.Equal([0, 0, (byte)(i + 1), 0, .. "LIST"u8, .. new byte[14]], bytes[position..(position + 22)]);
        }
        Assert.Equal(new byte[8], bytes[^8..]);
    }

    [Fact]
    public void A_chunk_says_where_its_payload_is()
    {
        var file = Create<KrStringChunkFile>();
        file.meshIds.Add("123456789"u8.ToArray());

        byte[] bytes = Write(file);

        // Positions are followed twice: the root list names its first list at 56, and a list names
        // its first entry 18 bytes after its own start.
        int chunk = (int)UInt32At(bytes, (int)UInt32At(bytes, 56) + 18);
        Assert.Equal([1, 0, 0, 0, 0, 0, 0, 0], bytes[chunk..(chunk + 8)]);
        // The chunk header is 20 bytes long and names the position and length of the payload,
        // which here follows directly. Four bytes of CRC-32 come after it, the highest byte first.
        Assert.Equal(((uint)chunk + 20, 9u, 0u), (UInt32At(bytes, chunk + 8), UInt32At(bytes, chunk + 12), UInt32At(bytes, chunk + 16)));
        Assert.Equal([.. "123456789"u8, 0xCB, 0xF4, 0x39, 0x26], bytes[(chunk + 20)..(chunk + 33)]);
    }

    [Fact]
    public void Checksums_are_the_usual_ones()
    {
        Assert.Equal([0xCB, 0xF4, 0x39, 0x26], CRC.CRC32("123456789"u8));
        Assert.Equal([0x37, 0x4B], CRC.CRC16S("123456789"u8));
        Assert.Equal(new byte[4], CRC.CRC32([]));
    }

    [Theory]
    [InlineData(DataInfo.None)]
    [InlineData(DataInfo.Compressed | DataInfo.GZip)]
    [InlineData(DataInfo.Encrypted | DataInfo.DES)]
    [InlineData(DataInfo.Compressed | DataInfo.GZip | DataInfo.Encrypted | DataInfo.DES)]
    public void Objects_come_back_from_the_lists_they_were_put_in(DataInfo info)
    {
        // The key is static and is used by both sides, so it must be set before writing and stay
        // the same until the payload has been read.
        KrFileEncryption.ENCRYPTION_KEY = "test";
        var written = new KrProfileFile();
        written.Create(path);
        string text = new('x', 1000);
        Assert.Equal(0, written.ProfileData.Add(text, info));
        Assert.Equal(1, written.ProfileData.Add("second"));
        written.CollectibleData.Add(new List<bool> { true, false });
        written.Write();

        // A second object reads the file, so no value can come from the memory of the first.
        using var read = new KrProfileFile();
        read.Open(path);

        Assert.Equal(text, read.ProfileData[0]!.GetData<string>());
        Assert.Equal("second", read.ProfileData[1]!.GetData<string>());
        // An index past the end gives null instead of an exception.
        Assert.Null(read.ProfileData[2]);
        Assert.Equal([true, false], read.CollectibleData[0]!.GetData<List<bool>>()!);
        Assert.Empty(read.CargoData);
        Assert.Equal((SaveFiles.Version, written.WriteTimestamp), (read.Version, read.WriteTimestamp));
        Assert.True(read.CheckCRC());
        if (info.HasFlag(DataInfo.Compressed)) Assert.True(read.ProfileData[0]!.GetBytes().Length < 100);
    }

    [Fact]
    public void Files_with_other_lists_open()
    {
        var other = Create<KrLocalizationData>();
        other.date.Add("0");
        other.languageIndices.Add("1");

        var file = new KrMeshFile();
        file.Open(Write(other));

        // The text was put into the second list of another file type and turns up in MeshData. The
        // place of a list in the file decides, not the name of its property.
        Assert.Equal("1", Assert.Single(file.MeshData).GetData<string>());
    }

    [Fact]
    public void An_old_header_has_no_time_stamp()
    {
        var old = Create<KrStringChunkFile>();
        old.meshIds.Add("a");
        byte[] bytes = Write(old);
        // Without the 8 bytes of the time stamp everything lies 8 bytes nearer to the beginning.
        byte[] withoutStamp = [.. bytes[..26], .. bytes[34..]];
        const int chunk = 74;
        // Every stored position has to move too. The root list now begins at 30 and its first
        // position stands at 30 + 18 = 48. That list begins at 52, its entry stands at 52 + 18 =
        // 70, and the chunk follows at 74 with its payload 20 bytes further.
        foreach ((int at, int value) in new[] { (18, 30), (26, bytes.Length - 8), (48, 52), (70, chunk), (chunk + 8, chunk + 20) })
            BitConverter.TryWriteBytes(withoutStamp.AsSpan(at), value);

        var file = new KrStringChunkFile();
        file.Open(withoutStamp);

        Assert.Equal("a", file.meshIds[0]!.GetData<string>());
        Assert.Equal(default, file.WriteTimestamp);
    }

    [Fact]
    public void A_failed_write_leaves_the_old_file()
    {
        File.WriteAllText(path, "old");
        var file = new KrProfileFile();
        file.Create(path);
        file.ProfileData.Add(new FilesSerializerTests.Failing());

        // The payload throws while it is being written. The old text must survive, so the target
        // may not be opened for writing before all data is ready.
        Assert.Throws<FormatException>(file.Write);

        Assert.Equal("old", File.ReadAllText(path));
    }

    [Fact]
    public void After_version_2_9_comes_3_0()
    {
        Assert.Equal(2.9f, Create<LastOfTwo>().Version);
        Assert.Equal(3f, Create<FirstOfThree>().Version);
        // The version is a single decimal number with one digit for the second part. 2.10 would be
        // read as 2.1 and rank below 2.9, so it is refused on creation.
        Assert.EndsWith("after 2.9 comes 3.0.", Assert.Throws<SerializerException>(Create<ReadAsTwoOne>).Message);
    }

    [DataFileAttr("tst", 2, 9)]
    private sealed class LastOfTwo : KrFile;

    [DataFileAttr("tst", 2, 10)]
    private sealed class ReadAsTwoOne : KrFile;

    [DataFileAttr("tst", 3, 0)]
    private sealed class FirstOfThree : KrFile;

    [Fact]
    public void A_missing_file_leaves_the_lists_empty()
    {
        var file = new KrProfileFile();
        file.Open(path);
        Assert.Empty(file.ProfileData);
    }

    private static T Create<T>() where T : KrFile, new()
    {
        var file = new T();
        file.Create("");
        return file;
    }

    private static byte[] Write(KrFile file)
    {
        using var stream = new MemoryStream();
        file.Write(stream);
        return stream.ToArray();
    }

    private static uint UInt32At(byte[] bytes, int position) => BitConverter.ToUInt32(bytes, position);

    /// <summary>A hundred kilobytes of zeros, packed, fill the memory of a computer.</summary>
    [Fact]
    public void A_payload_that_unpacks_without_end_is_damaged()
    {
        const DataInfo Packed = DataInfo.Compressed | DataInfo.GZip;
        // 100 << 20 bytes are 100 MB of zeros. They pack into very little, so the size of the
        // packed data says nothing about the memory that unpacking needs.
        byte[] small = KrFileCompression.Compress(new byte[100 << 20], Packed);
        Assert.Throws<InvalidDataException>(() => KrFileCompression.DeCompress(small, Packed));
    }
}
