/*
 * Offers the ring entries for paving, milling, compacting, unfolding, beacons and head lights. The
 * pave components are collected in InitComponent; the first of them decides how the road entry
 * looks and which function is shown, while the actions go through all of them. The road entry is
 * held back until the parts that must be unfolded are out. Both light entries depend on Lights,
 * which is null for trailers.
 */
using Kr.Localization;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Kr.MachineSystem;

// Entries for road work and lights.
public partial class KrMachineContextMenu
{
    /// <summary>
    /// Empty on a machine that does no road work, which also decides where the beacon entry sits.
    /// </summary>
    private KrRoadPaveComponent[] paveComponents = [];

    private Item? paveComponentItem, paveComponentPrerequisiteItem, lightFlareComponentItem, rotatingLightItem;

    /// <summary>Road work, and the beacons that warn of it.</summary>
    private void OfferRoadWork()
    {
        // Beacons take place 3 on a machine without pave components and 0 otherwise, since the
        // unfolding entry uses 3 there.
        if (Lights is { HasRotatingLights: true } lights)
            OfferWhereFree(rotatingLightItem ??= Entry(
                paveComponents.Length == 0 ? 3 : 0, KrSprite.x50_Icons_RotatingLights, KrText.toggleRotatingLights,
                () => lights.LightIsEnabled(KrVehicleLights.RotatingLight)
                    ? Function.Machine_DisableRotatingLight : Function.Machine_EnableRotatingLight,
                ContextMenuItemRotatingLights));
        // Past this point there is at least one component, which the reads of element 0 below
        // need.
        if (paveComponents.Length == 0) return;
        bool hasToUnfold = Array.Exists(paveComponents, static part => part.HasPrerequisiteComponents);
        // One part that isn't unfolded blocks the work: of two parts with prerequisites, one
        // complied and one not, isReady is false. Where no part has any, it is true without asking
        // further.
        bool isReady = !hasToUnfold || Array.TrueForAll(paveComponents, static part => part.PrerequisitesComplied);
        Offer(paveComponentItem ??= RoadEntry(paveComponents[0]), isReady, KrText.ring_foldOut);
        // Offered whether folded or not, so that the player can also retract again.
        if (hasToUnfold)
            Offer(paveComponentPrerequisiteItem ??= Entry(3, KrSprite.x50_Icons_ToggleHorizontalExtension, KrText.toggleExtension,
                () => paveComponents[0].PrerequisitesComplied
                    ? Function.Machine_RetractPrerequisiteComponents : Function.Machine_ExtendPrerequisiteComponents,
                ContextMenuItemLTogglePavingPrerequisite));
    }

    private Item RoadEntry(KrRoadPaveComponent first)
    {
        // Matches the exact category, so a value that combines milling with another flag falls
        // through to paving.
        return first.MachineCategory switch
        {
            KrMachineCategory.Milling => Make(KrSprite.x50_Icons_Milling, KrText.toggleMilling,
                Function.Machine_ActivateMilling, Function.Machine_DeactivateMilling),
            KrMachineCategory.CompactingAsphalt => Make(KrSprite.x50_Icons_CompactingAsphalt, KrText.toggleCompacting,
                Function.Machine_ActivateAshpaltCompacting, Function.Machine_DeactivateAshpaltCompacting),
            _ => Make(KrSprite.x50_Icons_Paving, KrText.togglePaving,
                Function.Machine_ActivatePaving, Function.Machine_DeactivatePaving),
        };

        // Start and stop are chosen from the first component's state whenever the entry is shown,
        // so one item serves both.
        Item Make(KrSprite icon, KrText tooltip, Function start, Function stop) =>
            Entry(2, icon, tooltip, () => first.PavingActive ? stop : start, ContextMenuItemTogglePaving);
    }

    /// <summary>
    /// A trailer yields null even if it has a lights wrapper, and so gets neither light entry.
    /// </summary>
    [AliveOrNull] private KrLightsWrapperComponent? Lights => machine.MachineType == KrMachineType.Trailer ? null : machine.LightsWrapper;

    private void OfferHeadLights()
    {
        if (Lights is { } lights)
            Offer(lightFlareComponentItem ??= Entry(6, KrSprite.x50_Icons_HeadLights, KrText.toggleHeadLights,
                () => lights.LightIsEnabled(KrVehicleLights.MainLights) ? Function.Machine_DisabledLights : Function.Machine_EnableLights,
                ContextMenuItemLights));
    }

    /// <summary>
    /// Each part flips its own state, so the label taken from the first holds for all while they
    /// run in step.
    /// </summary>
    public void ContextMenuItemTogglePaving()
    {
        foreach (KrRoadPaveComponent part in paveComponents) part.TogglePaving(skipAutoInput: false);
    }

    public void ContextMenuItemLTogglePavingPrerequisite()
    {
        foreach (KrRoadPaveComponent part in paveComponents) part.TogglePrerequisiteComponents();
    }

    /// <summary>
    /// Reads the wrapper without a null check, relying on the entry being offered only where Lights
    /// isn't null.
    /// </summary>
    public void ContextMenuItemLights() => machine.LightsWrapper!.ToggleHeadLights();

    public void ContextMenuItemRotatingLights() => machine.LightsWrapper!.ToggleRotatingLights();
}
