namespace Kr.Engine;

/// <summary>The visible graphics of one root canvas in the order in which they are painted.</summary>
internal sealed class PaintList
{
    public bool IsStale = true;
}
