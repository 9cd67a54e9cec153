using System.Runtime.CompilerServices;

namespace Kr.IO;

public static class DoubleParser
{
    /// <summary>Takes digits, a point and an exponent as long as they come; nothing of them gives 0.</summary>
    public static double ReadNumber(ICharReader charReader)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack(); // a text of nothing but exponents fails instead of ending the game
        bool isNegative = charReader.PeekChar() is '-' or '\u2212';
        if (isNegative) charReader.SkipChar();
        double value = 0, weight = 1;
        bool isFraction = false;
        while (charReader.PeekChar() is >= '0' and <= '9' or '.' or 'e' or 'E')
        {
            char c = charReader.ReadChar();
            if (c == '.') isFraction = true;
            else if (c is 'e' or 'E')
            {
                value *= Math.Pow(10, Math.Truncate(ReadNumber(charReader)));
                break;
            }
            else if (isFraction) value += (weight *= 0.1) * (c - '0');
            else value = value * 10 + (c - '0');
        }
        return isNegative ? -value : value;
    }
}
