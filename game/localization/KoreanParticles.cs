using System.Text.RegularExpressions;

namespace Kr.Localization;

/// <summary>
/// Korean particles sound different behind a consonant. A text writes both forms, "{0}을(를)", and keeps the one that fits what was
/// filled in.
/// </summary>
internal static partial class KoreanParticles
{
    private const char FirstSyllable = '가', LastSyllable = '힣';

    /// <summary>Syllables follow each other by their last consonants: none, then 27 others, of which L is the eighth.</summary>
    private const int Endings = 28, EndingL = 8;

    /// <summary>Digits and Latin letters that are read with a consonant at their end, and those of them that end in L.</summary>
    private const string WithConsonant = "013678lmnLMNR", WithL = "178lLR";

    [GeneratedRegex(@"을\(를\)|이\(가\)|은\(는\)|과\(와\)|\(으\)로")]
    private static partial Regex BothForms { get; }

    public static string Fit(string text) =>
        text.Contains('(') ? BothForms.Replace(text, both => Choose(both.Value, LastLetter(text.AsSpan(0, both.Index)))) : text;

    private static string Choose(string both, char last)
    {
        int ending = last is >= FirstSyllable and <= LastSyllable ? (last - FirstSyllable) % Endings
            : WithL.Contains(last) ? EndingL
            : WithConsonant.Contains(last) ? 1 : 0;
        if (both == "(으)로") return ending is 0 or EndingL ? "로" : "으로";
        return both[ending > 0 ? 0 : 2].ToString();
    }

    /// <summary>The last one that is read aloud: tags, quotes and brackets aren't.</summary>
    private static char LastLetter(ReadOnlySpan<char> text)
    {
        while (text.Length > 0 && !char.IsLetterOrDigit(text[^1]))
            text = text[^1] == '>' && text.LastIndexOf('<') is >= 0 and var tag ? text[..tag] : text[..^1];
        return text.Length > 0 ? text[^1] : ' ';
    }
}
