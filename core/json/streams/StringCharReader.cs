namespace Kr.IO;

/// <summary>Reads a text, or a part of it. Whoever reads past its end hears of it.</summary>
public sealed class StringCharReader : ICharReader
{
    private string text = "";
    private int end;

    public int Position { get; set; }

    /// <param name="stringData">The text.</param>
    /// <param name="start">Where to begin.</param>
    /// <param name="end">Where to end; -1 reads to the end of the text.</param>
    public StringCharReader Init(string stringData, int start = 0, int end = -1)
    {
        text = stringData;
        Position = start;
        this.end = end == -1 ? text.Length : end;
        return this;
    }

    public char PeekChar() => Position < end ? text[Position] : throw new IndexOutOfRangeException("Cannot read past the end");

    public void SkipChar() => Position++;

    public char ReadChar()
    {
        char c = PeekChar();
        Position++;
        return c;
    }

    public void SkipWhiteSpaces()
    {
        while (char.IsWhiteSpace(PeekChar())) Position++;
    }
}
