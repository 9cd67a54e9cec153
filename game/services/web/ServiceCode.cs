using System.Globalization;

namespace Kr;

/// <summary>The codes that the support team hands out: six digits.</summary>
public static class ServiceCode
{
    public const int Length = 6;

    public static bool IsWhole(string code) => code.Length == Length && code.All(char.IsAsciiDigit);

    /// <summary>Services write codes as numbers, without the zeros at the beginning.</summary>
    public static bool IsSame(string code, int number) => number.ToString($"D{Length}", CultureInfo.InvariantCulture) == code;
}
