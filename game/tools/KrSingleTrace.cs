/*
 * Carries one stack call as values; its text prints the full path, which stays empty for traces
 * read from text.
 */
namespace Kr;

/// <summary>One call of a stack trace.</summary>
public readonly record struct KrSingleTrace(
    string nameSpace, string declaringType, string methodName, string parameterType, string fileName, string fileNameShort, int line)
{
    public override string ToString() => $"{nameSpace}.{declaringType}.{methodName}({parameterType}): at {fileName}: {line}";
}
