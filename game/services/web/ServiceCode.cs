namespace Kr;

/// <summary>The codes that the support team hands out: six digits.</summary>
public static class ServiceCode
{
    public const int Length = 6;

    public static bool IsWhole(string code) => code.Length == Length && code.All(char.IsAsciiDigit);
}
