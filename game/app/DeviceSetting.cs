using Kr.Localization;

namespace Kr;

/// <summary>
/// A setting of this computer, declared once: the key under which the player's preferences keep it, its name and explanation, a word for
/// each value, and what a change does. The settings screen makes its row of that.
/// </summary>
public sealed class DeviceSetting(string key, KrText name, KrText info, KrText[] words, Action<int> apply)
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

    public DeviceSetting(string key, KrText name, KrText info, KrText[] words, Action apply)
        : this(key, name, info, words, _ => apply()) { }

    public KrText Name => name;

    public KrText Info => info;

    public KrText[] Words => words;

    /// <summary>The value in use. Setting it neither keeps it nor carries it out.</summary>
    public int Value { get; set => field = words == Steps ? Math.Clamp(value, 0, MostSteps) : value; }

    public bool IsOn => Value == 1;

    /// <summary>Takes a value, keeps it for the next start and carries it out.</summary>
    public void Choose(int value)
    {
        Value = value;
        KrPlayerPrefs.SetInt(key, value);
        Apply(value);
    }

    public void Choose(bool on) => Choose(on ? 1 : 0);

    public void Apply() => Apply(Value);

    private void Apply(int value) => KrQualitySettings.ChangeSetting(name.ToString(), () => apply(value));

    /// <summary>Takes what was chosen in an earlier session. False if nothing was.</summary>
    public bool Load()
    {
        if (!KrPlayerPrefs.HasKey(key)) return false;
        Value = KrPlayerPrefs.GetInt(key);
        return true;
    }

    public void Forget() => KrPlayerPrefs.DeleteKey(key);
}
