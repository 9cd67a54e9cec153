namespace Kr.MachineSystem;

/// <summary>
/// A part of a machine that brings its own entries into the machine's context menu. The menu finds all parts with this interface,
/// so a new tool needs no change anywhere else. A part offers each entry whenever it makes sense, with the menu's
/// OfferWhereFree. Offer is for what players must always find in the same place.
/// </summary>
public interface IKrContextMenuPart
{
    /// <summary>Where two parts need the same place on the ring, the one with the higher rank gets it.</summary>
    int ContextMenuRank => 0;

    /// <summary>Calls <see cref="KrMachineContextMenu.Offer"/> for what the machine's driver can do with this part now.</summary>
    void OfferToDriver(KrMachineContextMenu menu);

    /// <summary>The same for a player who sits in another machine.</summary>
    void OfferFromOutside(KrMachineContextMenu menu) { }
}
