/*
 * Provides two IWriter targets, one that encodes into a stream and one that collects a string in
 * memory. Both format numbers with the invariant culture, so 1.5 keeps its point where the
 * system's language would use a comma. Doubles get up to 15 significant digits and floats up to 7,
 * so a third as a float becomes 0.3333333.
 */
using System.Globalization;
using System.Text;

namespace Kr.IO;

/// <summary>Writes UTF-8 to a stream, which stays open.</summary>
public sealed class StreamTextWriter(Stream stream) : IWriter, IDisposable
{
    private static readonly CultureInfo CULTURE = CultureInfo.InvariantCulture;

    private readonly StreamWriter textWriter = new(stream, leaveOpen: true);

    public void Write(double value) => textWriter.Write(value.ToString("G15", CULTURE));

    public void Write(string value) => textWriter.Write(value);

    public void Write(float value) => textWriter.Write(value.ToString("G7", CULTURE));

    public void Write(int value) => textWriter.Write(value.ToString(CULTURE));

    public void Write(char value) => textWriter.Write(value);

    /// <summary>
    /// Flushes what the StreamWriter still buffers; without this call the end of the text may not
    /// reach the stream.
    /// </summary>
    public void Dispose() => textWriter.Dispose();
}

/// <summary>Writes a text into memory; <see cref="ToString"/> gives it.</summary>
public sealed class StringTextWriter : IWriter
{
    private static readonly CultureInfo CULTURE = CultureInfo.InvariantCulture;

    private readonly StringBuilder text = new();

    public void Write(double value) => text.Append(value.ToString("G15", CULTURE));

    public void Write(string value) => text.Append(value);

    public void Write(float value) => text.Append(value.ToString("G7", CULTURE));

    public void Write(int value) => text.Append(value.ToString(CULTURE));

    public void Write(char value) => text.Append(value);

    public override string ToString() => text.ToString();
}
