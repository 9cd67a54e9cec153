namespace Kr.Engine;

/// <summary>Sees every text that is drawn, just before it is.</summary>
internal interface ITextWatcher
{
    void Look(Pen pen, string text, Area area, float size, bool bold, Color color);

    /// <summary>A text did not fit its place. One that scrolls can be read all the same.</summary>
    void CutOff(string text, float needed, float available, bool scrolls);
}
