using Kr.Localization;

namespace Kr;

/// <summary>Something that the player can set: what its row on the settings screen shows, and what a choice there does.</summary>
public abstract class PlayerSetting(KrText name, KrText info, KrText[] words)
{
    /// <summary>Words for the values from 0 up. Grades begin with the best.</summary>
    public static readonly KrText[]
        OffOn = [KrText.SettingsDisabled, KrText.SettingsEnabled],
        Grades = [KrText.settings_high, KrText.settings_medium, KrText.settings_low],
        GradesOrOff = [.. Grades, KrText.SettingsDisabled],
        FineGrades = [KrText.settings_ultra, .. Grades],
        FineGradesOrOff = [.. FineGrades, KrText.SettingsDisabled];

    /// <summary>In place of words: numbers from 0 to <see cref="MostSteps"/>.</summary>
    public static readonly KrText[] Steps = [];

    public const int MostSteps = 10;

    public KrText Name => name;

    public KrText Info => info;

    public KrText[] Words => words;

    /// <summary>For words that have a place for a number.</summary>
    public int[] Numbers { get; init; } = [];

    /// <summary>The words in the player's language.</summary>
    public string[] Texts => [.. words.Select((word, i) => i < Numbers.Length ? word.Translate(Numbers[i]) : word.Translate())];

    /// <summary>The value in use.</summary>
    public abstract int Value { get; set; }

    /// <summary>Takes a value, keeps it and carries it out.</summary>
    public abstract void Choose(int value);

    public void Choose(bool on) => Choose(on ? 1 : 0);
}
