/*
 * Pins down the bytes KrBuiltinTypeSerializer writes and checks that they read back to the same
 * values. Tests go through the private Write and Read helpers, and Read also proves that a payload
 * was used up to its last byte. The constructor registers a factory for Part, a record that nests
 * itself, and collects log messages in errors; both hooks are static, so Dispose removes them.
 * Further tests cover nulls, failures, damaged data and payloads larger than one block.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Game.Tests;

public sealed class FilesSerializerTests : IDisposable
{
    private readonly List<string> errors = [];

    public FilesSerializerTests()
    {
        // The reader gets a new record from this map before it fills it. Failing is left out on
        // purpose, so that reading one ends in a KeyNotFoundException.
        typeObjectStuffMapping[typeof(Part)] = () => new Part();
        Log.Received += Remember;
    }

    public void Dispose()
    {
        typeObjectStuffMapping.Remove(typeof(Part));
        Log.Received -= Remember;
    }

    public enum Small : byte { A, B }

    /// <summary>
    /// Numbers are little-endian. A string starts with its length in UTF-8 bytes, not characters,
    /// so "aé" has length 3. An enum takes the size of its underlying type: one byte for Small,
    /// four for DayOfWeek. Collections start with a four-byte count. The decimal -1.5 is 15 (0F),
    /// with its scale 01 and sign 80 in the last two bytes.
    /// </summary>
    public static TheoryData<object, string> Encodings => new()
    {
        { (byte)200, "C8" },
        { -2, "FEFFFFFF" },
        { (short)-2, "FEFF" },
        { (ushort)1, "0100" },
        { 1u, "01000000" },
        { 1L, "0100000000000000" },
        { ulong.MaxValue, "FFFFFFFFFFFFFFFF" },
        { 1f, "0000803F" },
        { 1d, "000000000000F03F" },
        { -1.5m, "0F000000000000000000000000000180" },
        { true, "01" },
        { 'A', "4100" },
        { "aé", "0300000061C3A9" },
        { "", "00000000" },
        { Small.B, "01" },
        { DayOfWeek.Tuesday, "02000000" },
        { new Int3(1, 2, -1), "0100000002000000FFFFFFFF" },
        { new Vector2(1, 2), "0000803F00000040" },
        { new Vector3(1, 2, 3), "0000803F0000004000004040" },
        { new Vector4(1, 2, 3, 0), "0000803F000000400000404000000000" },
        { Quaternion.Identity, "0000000000000000000000000000803F" },
        { new Color(1, 0, 0, 1), "0000803F00000000000000000000803F" },
        { new Color32(255, 0, 0, 128), "FF000080" },
        { new Plane(1, 2, 3, 0), "0000803F000000400000404000000000" },
        { new Rect(1, 2, 3, 0), "0000803F000000400000404000000000" },
        { new Bounds(new(1, 2, 3), Vector3.One), "0000803F00000040000040400000803F0000803F0000803F" },
        { new List<int> { 1, 2, 3 }, "03000000010000000200000003000000" },
        { new List<int>(), "00000000" },
        { new List<Small> { Small.B, Small.A }, "020000000100" },
        { new Dictionary<string, int> { ["ab"] = 5 }, "0100000002000000616205000000" },
        { new Dictionary<DayOfWeek, bool> { [DayOfWeek.Monday] = true }, "010000000100000001" },
    };

    [Theory]
    [MemberData(nameof(Encodings))]
    public void Values_have_their_bytes(object value, string hex)
    {
        Assert.Equal(hex, Convert.ToHexString(Write(value)));
        Assert.Equal(value, Read(value.GetType(), Convert.FromHexString(hex)));
    }

    [Fact]
    public void A_matrix_keeps_its_translation_in_the_last_column()
    {
        Matrix4x4 matrix = Matrix4x4.CreateTranslation(5, 0, 0);
        byte[] bytes = Write(matrix);
        // System.Numerics keeps the translation in the fourth row, so its x would be the
        // thirteenth float, at byte 48. The format is transposed and has it as the fourth float,
        // at byte 12.
        Assert.Equal((5f, 0f), (BitConverter.ToSingle(bytes, 12), BitConverter.ToSingle(bytes, 48)));
        Assert.Equal(matrix, Read(typeof(Matrix4x4), bytes));
    }

    [Fact]
    public void Records_write_their_own_fields_and_those_within_them()
    {
        var part = new Part { Name = null, Parts = { new Part { Name = "b" }, new Part { Name = "c", Parts = { new Part() } } } };
        byte[] bytes = Write(part);
        // Depth first: the empty name and count 2 of the root, then b with no parts, then c with
        // one part, which has an empty name and no parts. A null name is written like an empty one
        // and so comes back as "".
        Assert.Equal("00000000" + "02000000" + "0100000062" + "00000000" + "0100000063" + "01000000" + "00000000" + "00000000",
            Convert.ToHexString(bytes));

        var read = (Part)Read(typeof(Part), bytes)!;
        Assert.Equal("", read.Name);
        Assert.Equal(["b", "c"], read.Parts.Select(p => p.Name));
    }

    [Fact]
    public void The_values_of_a_dictionary_are_read_as_a_list()
    {
        var parts = new Dictionary<int, Part> { [7] = new() { Name = "a" }, [5] = new() { Name = "b" } };
        // A dictionary's value collection has the same layout as a list, a count and then the
        // elements, so it can be read as one.
        Assert.Equal(["a", "b"], ((List<Part>)Read(typeof(List<Part>), Write(parts.Values))!).Select(p => p.Name));
    }

    [Fact]
    public void Missing_elements_are_left_out()
    {
        // The stored count must leave out the two nulls as well; with a count of 3 the reader
        // would run past the single record. Each null is logged. Strings differ: a null one keeps
        // its place as "".
        var list = (List<Part>)Read(typeof(List<Part>), Write(new List<Part?> { null, new() { Name = "a" }, null }))!;
        Assert.Equal("a", Assert.Single(list).Name);
        Assert.Equal(2, errors.Count(e => e == $"writing object of type: {typeof(Part).FullName} was null"));

        Assert.Equal(["", "a"], (List<string>)Read(typeof(List<string>), Write(new List<string?> { null, "a" }))!);
    }

    [Fact]
    public void What_can_not_be_read_says_so()
    {
        // An array can be written, but reading fails as soon as it has an element; an empty one
        // comes back.
        Assert.Equal("Find a way to store Arrays",
            Assert.Throws<NotSupportedException>(() => Read(typeof(int[]), Write(new[] { 1 }))).Message);
        Assert.Equal(Array.Empty<int>(), Read(typeof(int[]), Write(Array.Empty<int>())));
        Assert.Throws<KeyNotFoundException>(() => Read(typeof(Failing), []));
        // The failure is logged with the type's name and the record's own exception still reaches
        // the caller.
        Assert.Throws<FormatException>(() => Write(new Failing()));
        Assert.Contains("failed to write ISerializable of type " + typeof(Failing).FullName, errors);
    }

    [Fact]
    public void One_payload_must_not_begin_within_another()
    {
        // The name "nested" makes Part.Write start a second payload in the middle of its own. The
        // next line shows that the aborted payload neither blocks a later one nor leaves bytes in
        // it.
        Assert.Throws<InvalidOperationException>(() => Write(new Part { Name = "nested" }));
        Assert.Equal([1, 0, 0, 0], Write(1));
    }

    [Fact]
    public void Long_payloads_pass_through_the_buffer_in_blocks()
    {
        var numbers = Enumerable.Range(0, 200_000).ToList();
        // Each é takes two bytes, so the key is 1,200,000 bytes long and the numbers add another
        // 800,000.
        string text = new('é', 600_000);
        using var stream = new SlowStream();
        KrBuiltinTypeSerializer.Write(new Dictionary<string, List<int>> { [text] = numbers, ["b"] = [1] }, stream);

        stream.Position = 0;
        var read = Read<Dictionary<string, List<int>>>(stream, null)!;

        Assert.Equal(numbers, read[text]);
        Assert.Equal([1], read["b"]);
    }

    /// <summary>
    /// In order: an int one byte short, a string of 5 with 3 bytes present, a string length of -1,
    /// a list that claims int.MaxValue elements, a list whose second int is cut off, and a
    /// dictionary with a count of -1.
    /// </summary>
    [Theory]
    [InlineData(typeof(int), "010203")]
    [InlineData(typeof(string), "05000000616263")]
    [InlineData(typeof(string), "FFFFFFFF616263")]
    [InlineData(typeof(List<int>), "FFFFFF7F01000000")]
    [InlineData(typeof(List<int>), "0300000001000000020000")]
    [InlineData(typeof(Dictionary<int, int>), "FFFFFFFF01000000")]
    public void Data_that_ends_too_early_fails(Type type, string hex)
    {
        Exception e = Assert.ThrowsAny<Exception>(() => Read(type, Convert.FromHexString(hex)));
        // ThrowsAny would also accept a failed assertion from the Read helper, so the kind of
        // exception is checked here.
        Assert.True(e is SerializerException or EndOfStreamException, e.ToString());
    }

    [Fact]
    public void Records_nested_without_end_fail()
    {
        // Every eight bytes are an empty name and a count of 1, so each record opens another, a
        // million deep. The reader has to stop by itself, since a real stack overflow would end
        // the process and could not be caught.
        byte[] endless = [.. Enumerable.Repeat<byte[]>([0, 0, 0, 0, 1, 0, 0, 0], 1_000_000).SelectMany(b => b)];
        Assert.Throws<InsufficientExecutionStackException>(() => Read(typeof(Part), endless));
    }

    private static byte[] Write(object value) => KrBuiltinTypeSerializer.Write(value);

    private static object? Read(Type type, byte[] bytes)
    {
        var reader = new BinaryReader(new MemoryStream(bytes));
        object? value = ReadInternal(reader, type, null, null);
        // At the end of the data a count of 0 still passes, while a count of 1 must fail because
        // no byte is left. Together the two calls show that the value consumed its whole payload.
        Assert.Equal(0, CheckCount(reader, 0));
        Assert.Throws<SerializerException>(() => CheckCount(reader, 1));
        return value;
    }

    private void Remember(LogMessage message) => errors.Add(message.Text);

    private sealed class Part : ISerializableData
    {
        public string? Name = "";
        public List<Part> Parts = [];

        /// <summary>
        /// Fields carry no names or tags, so Read must take them in the same order as they are
        /// written here.
        /// </summary>
        public void Write(BinaryWriter writer, Type declaredType, object instance)
        {
            if (Name == "nested") KrBuiltinTypeSerializer.Write(1);
            WriteString(writer, Name);
            WriteArray(writer, typeof(List<Part>), Parts);
        }

        /// <summary>
        /// Fills the instance that the factory made and returns it, adding the nested parts to its
        /// existing list.
        /// </summary>
        public object Read(BinaryReader reader, Type declaredType, KrFile? file)
        {
            Name = ReadString(reader);
            ReadArray(reader, typeof(List<Part>), Parts, file);
            return this;
        }
    }

    internal sealed class Failing : ISerializableData
    {
        public void Write(BinaryWriter writer, Type declaredType, object instance) => throw new FormatException();

        public object Read(BinaryReader reader, Type declaredType, KrFile? file) => this;
    }

    /// <summary>Gives less than it is asked for, as streams may.</summary>
    private sealed class SlowStream : MemoryStream
    {
        /// <summary>
        /// 70,001 is odd, so a block can end inside an int or a two-byte character, and the reader
        /// has to join the pieces.
        /// </summary>
        public override int Read(Span<byte> buffer) => base.Read(buffer[..Math.Min(buffer.Length, 70_001)]);
    }
}
