namespace Kr;

/// <summary>How an object is placed. Without the last two offsets the place is the middle of its footprint.</summary>
[Flags]
public enum SetObjectParams
{
    None = 0,

    /// <summary>Couplings and transport decks let go first; a trailer stays behind.</summary>
    Clear = 1,

    /// <summary>All parts go back to their rest pose.</summary>
    Reset = 2,
    SaveNewPosition = 4,

    /// <summary>The place is that of the main body.</summary>
    IgnoreCenterOffset = 8,

    /// <summary>All parts fold up for transport.</summary>
    SetTransportPosition = 16,

    /// <summary>The place is the rear end of the footprint.</summary>
    BackToTheWallInsteadOfCenterOffset = 32,
    ClearReset = Clear | Reset,
    ResetStore = Reset | SaveNewPosition,
    ClearResetStore = Clear | Reset | SaveNewPosition,
}
