using System.Globalization;

namespace Kr.UI;

/// <summary>Turns values into texts for the screens.</summary>
public static partial class KrUIHelper
{
    public enum KrColorFormat { Disabled = 0, Auto = 1, Positive = 2, Negative = 3 }

    public const string CURRENCY_SYMBOL = "₵r";

    public static readonly Color32 COLOR_GREEN = new(0, 150, 64), COLOR_RED = new(215, 0, 27), COLOR_HIGHLIGHT_GREEN = new(83, 248, 174);

    private static readonly NumberFormatInfo moneyFormat = new() { NumberGroupSeparator = "." };

    /// <summary>1234567 becomes "1.234.567 ₵r". The colour follows the value's sign, also where the sign itself is left out.</summary>
    public static string GetMoneyString(int value, KrColorFormat colorFormat, bool unsigned, bool showCurrencySymbol)
    {
        long amount = unsigned ? Math.Abs((long)value) : value;
        string text = $"{amount.ToString("N0", moneyFormat)} {(showCurrencySymbol ? CURRENCY_SYMBOL : "")}";
        if (colorFormat == KrColorFormat.Disabled || value == 0) return text;
        bool isNegative = colorFormat == KrColorFormat.Negative || colorFormat == KrColorFormat.Auto && value < 0;
        return GetColoredString(text, isNegative ? COLOR_RED : COLOR_GREEN);
    }

    public static string GetColoredString(string text, Color32 color) => $"<color=#{color.R:X2}{color.G:X2}{color.B:X2}{color.A:X2}>{text}</color>";
}
