namespace Kr;

/// <summary>Compares names whose first and last letters and length tell them apart well.</summary>
public sealed class StringIndexKeyComparer : IEqualityComparer<string>
{
    public bool Equals(string? x, string? y) => x == y;

    public int GetHashCode(string? text) => string.IsNullOrEmpty(text) ? 0 : text[0] * 89 + text[^1] + text.Length * 90;
}
