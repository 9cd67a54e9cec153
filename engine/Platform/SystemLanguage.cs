namespace Kr.Engine;

/// <summary>Languages that the computer may be set to.</summary>
public enum SystemLanguage
{
    Unknown, English, German, French, Italian, Spanish, Portuguese, Dutch, Russian, Turkish, Japanese, Korean, Chinese, ChineseSimplified,
    ChineseTraditional,
}
