using Kr.Localization;

namespace Kr;

/// <summary>
/// A setting of this computer, declared once: the key under which the player's preferences keep it, its name and explanation, a word for
/// each value, and what a change does. The settings screen makes its row of that.
/// </summary>
public sealed class DeviceSetting(string key, KrText name, KrText info, KrText[] words, Action<int> apply)
    : PlayerSetting(name, info, words)
{
    public DeviceSetting(string key, KrText name, KrText info, KrText[] words, Action apply)
        : this(key, name, info, words, _ => apply()) { }

    /// <summary>The value in use. Setting it neither keeps it nor carries it out.</summary>
    public override int Value { get; set => field = Words == Steps ? Math.Clamp(value, 0, MostSteps) : value; }

    public bool IsOn => Value == 1;

    /// <summary>Takes a value, keeps it for the next start and carries it out.</summary>
    public override void Choose(int value)
    {
        Value = value;
        KrPlayerPrefs.SetInt(key, value);
        Apply(value);
    }

    public void Apply() => Apply(Value);

    private void Apply(int value) => KrQualitySettings.ChangeSetting(Name.ToString(), () => apply(value));

    /// <summary>Takes what was chosen in an earlier session. False if nothing was.</summary>
    public bool Load()
    {
        if (!KrPlayerPrefs.HasKey(key)) return false;
        Value = KrPlayerPrefs.GetInt(key);
        return true;
    }

    public void Forget() => KrPlayerPrefs.DeleteKey(key);
}
