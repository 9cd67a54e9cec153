using System.Runtime.CompilerServices;
using Kr.FileSystem;
using Kr.Localization;
using static Kr.KrGameSettings;

namespace Kr;

/// <typeparam name="T">A bool, an int, or a choice that takes as much as an int.</typeparam>
/// <param name="fieldOf">Where the options keep it.</param>
/// <param name="words">One for each value, or <see cref="PlayerSetting.Steps"/>.</param>
/// <param name="carryOut">Is told what was chosen, also when it is no value that this version knows.</param>
public sealed class CompanySetting<T>(KrText page, CompanySetting<T>.Field fieldOf, KrText name, KrText info, KrText[] words,
    Action<T>? carryOut = null) : CompanySetting(page, name, info, words) where T : unmanaged
{
    public delegate ref T Field(GameSettingsData data);

    /// <summary>Stands in for a value without a word: files may hold what this version doesn't know.</summary>
    public T? Otherwise { get; init; }

    private static bool IsSwitch => typeof(T) == typeof(bool);

    public override int Value
    {
        get => NumberOf(fieldOf(DataInstance));
        set => fieldOf(DataInstance) = Known(ValueOf(value));
    }

    public override void Choose(int value) => Choose(ValueOf(value));

    public void Choose(T value)
    {
        fieldOf(DataInstance) = Known(value);
        carryOut?.Invoke(value);
    }

    internal override void Take(GameSettingsData data) => Choose(fieldOf(data));

    internal override void Pass(KrRecordFields fields, GameSettingsData data)
    {
        ref T value = ref fieldOf(data);
        if (IsSwitch) fields.After(After).Of(ref Unsafe.As<T, bool>(ref value));
        else fields.After(After).Of(ref Unsafe.As<T, int>(ref value));
    }

    private T Known(T value)
    {
        if (Words == Steps) return ValueOf(Math.Clamp(NumberOf(value), 0, MostSteps));
        return Otherwise is { } known && (uint)NumberOf(value) >= Words.Length ? known : value;
    }

    private static int NumberOf(T value) => IsSwitch ? Unsafe.BitCast<T, byte>(value) : Unsafe.BitCast<T, int>(value);

    private static T ValueOf(int number) => IsSwitch ? Unsafe.BitCast<bool, T>(number == 1) : Unsafe.BitCast<int, T>(number);
}
