namespace Kr.IO;

/// <summary>Gives the characters of a text one by one.</summary>
public interface ICharReader
{
    int Position { get; set; }

    /// <summary>The next character, which stays the next one.</summary>
    char PeekChar();

    void SkipChar();

    char ReadChar();

    void SkipWhiteSpaces();
}
