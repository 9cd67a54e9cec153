using System.Globalization;
using System.Reflection;
using Kr.FileSystem;
using Kr.Localization;
using static Kr.KrGameSettings;

namespace Kr;

/// <summary>
/// An option of the company, declared once beside its field in <see cref="GameSettingsData"/>. Saved games, the settings screen and
/// whoever takes over another company's options go through all of them.
/// </summary>
/// <param name="page">The name of the settings' page with its row. One without a page is kept in saved games for nothing.</param>
/// <param name="name">That of its field.</param>
/// <param name="carryOut">Is told what was chosen, also when it is no value that this version knows.</param>
/// <param name="otherwise">Stands in for a value without a word: files may hold what this version doesn't know.</param>
/// <param name="after">The last version of saved games that doesn't have it.</param>
public sealed class CompanySetting(string name, KrText page, KrText title, KrText info, KrText[] words, Action<int>? carryOut = null,
    int? otherwise = null, float after = -1) : PlayerSetting(title, info, words)
{
    private readonly FieldInfo place = typeof(GameSettingsData).GetField(name)!;

    public KrText Page => page;

    /// <summary>This device has what it is about.</summary>
    public Func<bool> IsOffered { get; init; } = static () => true;

    /// <summary>It can be changed now. Its row shows the first word while it can't.</summary>
    public Func<bool> IsOpen { get; init; } = static () => true;

    public override int Value
    {
        get => ValueIn(DataInstance);
        set
        {
            if (Words == Steps) value = Math.Clamp(value, 0, MostSteps);
            else if (otherwise is { } known && (uint)value >= Words.Length) value = known;
            Put(value, DataInstance);
        }
    }

    public int ValueIn(GameSettingsData data) => Convert.ToInt32(place.GetValue(data), CultureInfo.InvariantCulture);

    private void Put(int value, GameSettingsData data) => place.SetValue(data, place.FieldType.IsEnum
        ? Enum.ToObject(place.FieldType, value)
        : Convert.ChangeType(value, place.FieldType, CultureInfo.InvariantCulture));

    public override void Choose(int value)
    {
        Value = value;
        carryOut?.Invoke(value);
    }

    /// <summary>Writes it, or reads it. A switch takes one byte, everything else four.</summary>
    internal void Pass(KrRecordFields fields, GameSettingsData data)
    {
        int before = ValueIn(data), value = before;
        bool isOn = value == 1;
        if (place.FieldType == typeof(bool)) fields.After(after).Of(ref isOn);
        else fields.After(after).Of(ref value);
        if (place.FieldType == typeof(bool)) value = isOn ? 1 : 0;
        if (value != before) Put(value, data);
    }
}
