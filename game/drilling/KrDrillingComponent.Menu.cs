/*
 * Offers to empty the auger while the component is active, holds earth, is out of the ground and
 * carries no pipe; otherwise the first of these that fails, in that order, picks the text.
 */
using Kr.Localization;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.MachineSystem;

// Emptying the drill in the machine's menu.
public partial class KrDrillingComponent : IKrContextMenuPart
{
    public int ContextMenuRank => 6;

    public void OfferToDriver(KrMachineContextMenu menu)
    {
        KrText obstacle = !IsStateActive ? KrText.ring_toWork
            : !CanUnload ? KrText.ring_augerEmpty
            : isInTerrain ? KrText.ring_augerFirst
            : KrText.letGoOfPipe;
        // The last known ground flag will do here, as Unload checks the ground afresh.
        menu.Offer(menu.Entry(5, KrSprite.x64_Inputs_Drilling_Rig_Empty, KrText.rotaryDrillingUnload,
            Function.Machine_UnloadDrillingComponent, DrillingComponentInput),
            IsStateActive && CanUnload && CanUnloadBeTriggered(updateInTerrainFlag: false), obstacle);
    }

    public void DrillingComponentInput() => Unload(true);
}
