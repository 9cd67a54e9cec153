/*
 * Turns a parameter made of flags, one part for the kind of object and one for the place in the
 * ring, into the functions that can stand there. EventParamToFunction picks one kind and one
 * place, looks for their row in functionsOfPlaces, and falls back on the row of Item07 if the
 * parameter has that flag. Where no row fits, the list is empty.
 */
using static Kr.UI.KrUIContextMenu.ContextMenuFunction;
using static Kr.UI.KrUIContextMenu.ContextMenuParam;

namespace Kr.UI;

// For missions made elsewhere, which name a place of the ring instead of a function. No menu is made from this list: what a machine offers,
// its parts say (IKrContextMenuPart).
public partial class KrUIContextMenu
{
    /// <summary>
    /// A pair of kind and place has a single row, and the search relies on it. A function can stand
    /// in two rows, as Machine_EnableTransportState does under Item02 and Item03, so the table
    /// can't be read backwards to find the place of a function.
    /// </summary>
    [Unused]
    private static readonly (ContextMenuParam Kind, ContextMenuParam Place, ContextMenuFunction[] Functions)[] functionsOfPlaces =
    [
        (Machine, Item00, [Machine_SwitchMachine, Machine_SwitchToDrivingMode, Machine_SwitchToFunctionMode]),
        (Machine, Item01, [Machine_ReturnMachine, Machine_StoreMachine]),
        (Machine, Item02,
        [
            Machine_ActivateAshpaltCompacting, Machine_ActivateMilling, Machine_ActivatePaving, Machine_ConnectCoupling,
            Machine_DeactivateAshpaltCompacting, Machine_DeactivateMilling, Machine_DeactivatePaving, Machine_DisableCompacting,
            Machine_DisableConcretePouring, Machine_DisableRipping, Machine_DisableTransportState, Machine_DisconnectCoupling,
            Machine_EnableCompacting, Machine_EnableConcretePouring, Machine_EnableRipping, Machine_EnableTransportState,
            Machine_FixateCargo, Machine_ReleaseCargo,
        ]),
        (Machine, Item03,
        [
            Machine_DisableAutoInput, Machine_DisableAutoPilot, Machine_DisableRotatingLight, Machine_DisableTransportState,
            Machine_EnableAutoInput, Machine_EnableAutoPilot, Machine_EnableRotatingLight, Machine_EnableTransportState,
            Machine_ExtendConcreteExtension, Machine_ExtendPrerequisiteComponents, Machine_FixateMachine, Machine_ReleaseMachine,
            Machine_RetractConcreteExtension, Machine_RetractPrerequisiteComponents, Machine_ShowTransportInfo, Machine_SwitchToBulkMode,
            Machine_SwitchToCargoMode,
        ]),
        (Machine, Item04, [Machine_ResetMachine]),
        (Machine, Item05, [Machine_FillBulkCargo, Machine_FillConcreteGatherer, Machine_SellBulkCargo, Machine_UnloadDrillingComponent]),
        (Machine, Item06, [Machine_DisabledLights, Machine_EnableLights]),
        (Machine, Item07, [Machine_ShowMachineInfo]),
        (Cargo, Item00, [Cargo_Reset]),
        (Cargo, Item01, [Cargo_HookInfo]),
        (Cargo, Item02, [Cargo_DisabledConcretePouring, Cargo_EnableConcretePouring, Cargo_FixateCargo, Cargo_ReleaseCargo]),
        (Cargo, Item03, [Cargo_Destroy]),
        (Cargo, Item04, [Cargo_Load]),
        (Cargo, Item05, [Cargo_LoadCargosInRange]),
        (Cargo, Item06, [Cargo_Connect, Cargo_Disconnect]),
        (Cargo, Item07, [Cargo_Store]),
        (Location, Item00, [Location_OpenLocation, Location_SignLease]),
        (Location, Item01, [Location_SpawnLocationBoundMachine]),
        (Location, Item04, [Location_CoffeeBreak, Location_GravelPlantUnloader]),
        (Location, Item07, [Location_Information]),
        (CraneArea, Item00, [CraneArea_OpenCraneSelection]),
        (Collectible, Item00, [Collectible_Discover, Collectible_DiscoverUFO]),
    ];

    /// <summary>
    /// The order matters: if a parameter has several kinds, the one that stands first here wins.
    /// </summary>
    [Unused]
    private static readonly ContextMenuParam[] kinds = [Machine, Cargo, Location, CraneArea, Collectible];

    /// <summary>The first kind and the first place count; a place that this kind does not use gives way to the last one.</summary>
    [Unused]
    public static List<ContextMenuFunction> EventParamToFunction(ContextMenuParam param)
    {
        // Collectible counts only together with Item00, the one place it has in the table. If no
        // kind fits, the result is 0.
        ContextMenuParam kind = Array.Find(kinds, k => param.Has(k) && (k != Collectible || param.Has(Item00)));
        // A number combined with its negative keeps only its lowest bit: 12 gives 4. The mask then
        // drops a bit beyond the lowest eight, which leaves 0.
        ContextMenuParam first = (ContextMenuParam)((int)param & -(int)param & 0xFF);
        var row = Array.Find(functionsOfPlaces, row => row.Kind == kind && row.Place == first);
        // A search without success gives an empty tuple, whose Functions is null. Location with
        // Item02 and Item07 has no row for Item02 and so gets Location_Information; CraneArea has
        // no row for Item07 either and stays without functions.
        if (row.Functions is null && param.Has(Item07)) row = Array.Find(functionsOfPlaces, row => row.Kind == kind && row.Place == Item07);
        // Copies the row into a new list, so a caller can change it without touching the shared
        // table.
        return [.. row.Functions ?? []];
    }
}
