using Kr.FileSystem;
using Kr.Localization;
using static Kr.KrGameSettings;

namespace Kr;

/// <summary>
/// An option of the company, declared once beside its field in <see cref="GameSettingsData"/>. Saved games, the settings screen and
/// whoever takes over another company's options go through all of them.
/// </summary>
public abstract class CompanySetting : PlayerSetting
{
    /// <param name="page">The name of the settings' page on which its row stands. Without one, saved games keep it for nothing.</param>
    protected CompanySetting(KrText page, KrText name, KrText info, KrText[] words) : base(name, info, words)
    {
        Page = page;
        GameSettingsData.AllSettings.Add(this);
    }

    public KrText Page { get; }

    /// <summary>The last version of saved games that doesn't have it.</summary>
    public float After { get; init; } = -1;

    /// <summary>For words that have a place for a number.</summary>
    public string[]? Numbers { get; init; }

    public override string[] Texts => Numbers is null
        ? base.Texts
        : [.. Words.Zip(Numbers, static (word, number) => word.Translate(number))];

    /// <summary>This device has what it is about.</summary>
    public Func<bool> IsOffered { get; init; } = static () => true;

    /// <summary>It can be changed now. Its row shows the first word while it can't.</summary>
    public Func<bool> IsOpen { get; init; } = static () => true;

    /// <summary>Writes it, or reads it.</summary>
    internal abstract void Pass(KrRecordFields fields, GameSettingsData data);

    /// <summary>Takes it over from other options, and carries it out.</summary>
    internal abstract void Take(GameSettingsData data);
}
