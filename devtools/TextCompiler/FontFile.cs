using System.Buffers.Binary;
using System.Text;

namespace DevTools.Texts;

/// <summary>
/// Reads which characters a font file can draw, from its own table of them. The build does without a library that draws.
/// </summary>
internal static class FontFile
{
    private const string Collection = "ttcf", Characters = "cmap";

    /// <summary>Kinds of tables of characters: the first holds those of two bytes, the second all.</summary>
    private const int ShortSegments = 4, LongGroups = 12;

    /// <param name="index">Of the face in a collection.</param>
    public static HashSet<Rune> ReadLetters(string path, int index = 0)
    {
        ReadOnlySpan<byte> file = File.ReadAllBytes(path);
        int face = Tag(file, 0) == Collection ? (int)Long(file, 12 + 4 * index) : 0;
        int table = FindTable(file, face);
        var letters = new HashSet<Rune>();
        for (int i = 0; i < Short(file, table + 2); i++)
        {
            int part = table + (int)Long(file, table + 4 + 8 * i + 4);
            if (Short(file, part) == LongGroups) ReadGroups(file[part..], letters);
            if (Short(file, part) == ShortSegments) ReadSegments(file[part..], letters);
        }
        return letters;
    }

    private static int FindTable(ReadOnlySpan<byte> file, int face)
    {
        for (int i = 0; i < Short(file, face + 4); i++)
        {
            int entry = face + 12 + 16 * i;
            if (Tag(file, entry) == Characters) return (int)Long(file, entry + 8);
        }
        throw new InvalidDataException("The font has no table of characters.");
    }

    private static void ReadGroups(ReadOnlySpan<byte> part, HashSet<Rune> letters)
    {
        for (int i = 0; i < Long(part, 12); i++) Add(letters, Long(part, 16 + 12 * i), Long(part, 20 + 12 * i));
    }

    private static void ReadSegments(ReadOnlySpan<byte> part, HashSet<Rune> letters)
    {
        int size = Short(part, 6); // two bytes for each segment
        for (int i = 0; i < size; i += 2) Add(letters, Short(part, 16 + size + i), Short(part, 14 + i));
    }

    private static void Add(HashSet<Rune> letters, uint first, uint last)
    {
        for (uint character = first; character <= last; character++)
            if (Rune.IsValid(character)) letters.Add(new Rune(character));
    }

    private static string Tag(ReadOnlySpan<byte> file, int at) => Encoding.ASCII.GetString(file.Slice(at, 4));

    private static ushort Short(ReadOnlySpan<byte> file, int at) => BinaryPrimitives.ReadUInt16BigEndian(file[at..]);

    private static uint Long(ReadOnlySpan<byte> file, int at) => BinaryPrimitives.ReadUInt32BigEndian(file[at..]);
}
