namespace Kr.UI;

/// <summary>What a window is to show.</summary>
public abstract class KrUIWindowData
{
    /// <summary>
    /// 0 stands for nothing. While a record with the same negative id waits or is shown, a new one is dropped; one with the same positive
    /// id gives way to the new one.
    /// </summary>
    public int windowID;

    public bool soundOnOpen = true;

    internal int ticket;
    internal double queuedAt;

    public virtual KrUISoundId WindowOpenSound => KrUISoundId.NONE;
}
