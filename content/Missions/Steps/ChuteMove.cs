namespace Kr.Content.Missions;

/// <summary>What a mixer's driver does next, so that the chute comes over what he fills.</summary>
internal enum ChuteMove
{
    Swing,

    /// <summary>Folded, it ends right behind the truck.</summary>
    FoldOut,

    BackUp,
    DriveOn,

    /// <summary>It lies too far beside the truck, however far that drives on or back.</summary>
    ComeNearer,
}
