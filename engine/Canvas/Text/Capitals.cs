namespace Kr.Engine;

/// <summary>Turns letters into capitals as the language in use does it.</summary>
public static class Capitals
{
    private const char DottedI = 'İ', DotlessI = 'ı';

    /// <summary>The capital of i keeps its dot, as in Turkish.</summary>
    public static bool KeepDots { get; set; }

    public static char Of(char letter) => letter switch
    {
        'i' when KeepDots => DottedI,
        DotlessI => 'I',
        _ => char.ToUpperInvariant(letter),
    };

    /// <summary>Tags in angle brackets stay as they are.</summary>
    public static string Of(string text) => string.Create(text.Length, text, static (capitals, text) =>
    {
        bool isTag = false;
        for (int i = 0; i < text.Length; i++)
        {
            if (text[i] == '<') isTag = true;
            capitals[i] = isTag ? text[i] : Of(text[i]);
            if (text[i] == '>') isTag = false;
        }
    });
}
