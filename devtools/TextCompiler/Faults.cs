namespace DevTools.Texts;

/// <summary>Mistakes in the tables, told in the form in which the build shows them with file and line.</summary>
internal sealed class Faults
{
    public List<string> Messages { get; } = [];

    public void Report(TextRow row, string message) => Messages.Add($"{row.File}({row.Line}): error TEXT: {message}");
}
