using Kr.Localization;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using Item = Kr.UI.KrUIContextMenu.KrUIContextMenuItem;

namespace Kr.MachineSystem;

// Entries for road work and lights.
public partial class KrMachineContextMenu
{
    private KrRoadPaveComponent[] paveComponents = [];
    private Item? paveComponentItem;
    private Item? paveComponentPrerequisiteItem;
    private Item? lightFlareComponentItem;
    private Item? rotatingLightItem;

    private void MakeRoadItems()
    {
        paveComponents = Parts<KrRoadPaveComponent>();
        if (paveComponents.Length == 0) return;
        KrRoadPaveComponent first = paveComponents[0];
        paveComponentItem = first.MachineCategory switch
        {
            KrMachineCategory.Milling => NewRoadItem(KrSprite.x50_Icons_Milling, KrText.toggleMilling,
                Function.Machine_ActivateMilling, Function.Machine_DeactivateMilling),
            KrMachineCategory.CompactingAsphalt => NewRoadItem(KrSprite.x50_Icons_CompactingAsphalt, KrText.toggleCompacting,
                Function.Machine_ActivateAshpaltCompacting, Function.Machine_DeactivateAshpaltCompacting),
            _ => NewRoadItem(KrSprite.x50_Icons_Paving, KrText.togglePaving,
                Function.Machine_ActivatePaving, Function.Machine_DeactivatePaving),
        };
        if (!Array.Exists(paveComponents, static part => part.HasPrerequisiteComponents)) return;
        paveComponentPrerequisiteItem = New(3, KrSprite.x50_Icons_ToggleHorizontalExtension, KrText.toggleExtension,
            () => first.PrerequisitesComplied
                ? Function.Machine_RetractPrerequisiteComponents : Function.Machine_ExtendPrerequisiteComponents,
            ContextMenuItemLTogglePavingPrerequisite);
    }

    private Item NewRoadItem(KrSprite icon, KrText tooltip, Function start, Function stop) =>
        New(2, icon, tooltip, () => paveComponents[0].PavingActive ? stop : start, ContextMenuItemTogglePaving);

    private void MakeLightItems()
    {
        KrLightsWrapperComponent? lights = machine.LightsWrapper;
        if (machine.MachineType == KrMachineType.Trailer || lights == null) return;
        lightFlareComponentItem = New(6, KrSprite.x50_Icons_HeadLights, KrText.toggleHeadLights,
            () => lights.LightIsEnabled(KrVehicleLights.MainLights) ? Function.Machine_DisabledLights : Function.Machine_EnableLights,
            ContextMenuItemLights);
        if (!lights.HasRotatingLights) return;
        rotatingLightItem = NewWhereFree(paveComponentItem is null ? 3 : 0, KrSprite.x50_Icons_RotatingLights, KrText.toggleRotatingLights,
            () => lights.LightIsEnabled(KrVehicleLights.RotatingLight)
                ? Function.Machine_DisableRotatingLight : Function.Machine_EnableRotatingLight,
            ContextMenuItemRotatingLights);
    }

    private void OfferRoadWork()
    {
        Offer(rotatingLightItem);
        bool isReady = paveComponentPrerequisiteItem is null || Array.TrueForAll(paveComponents, static part => part.PrerequisitesComplied);
        Offer(paveComponentItem, isReady, KrText.ring_foldOut);
        Offer(paveComponentPrerequisiteItem);
    }

    public void ContextMenuItemTogglePaving()
    {
        foreach (KrRoadPaveComponent part in paveComponents) part.TogglePaving(skipAutoInput: false);
    }

    public void ContextMenuItemLTogglePavingPrerequisite()
    {
        foreach (KrRoadPaveComponent part in paveComponents) part.TogglePrerequisiteComponents();
    }

    public void ContextMenuItemLights() => machine.LightsWrapper!.ToggleHeadLights();

    public void ContextMenuItemRotatingLights() => machine.LightsWrapper!.ToggleRotatingLights();
}
