/*
 * Builds the question that the player has to confirm before a mission starts.
 * GetMissionAcceptMessage turns each missing machine and function into a line and puts the lines
 * into a translated text. For every line PlaceOf looks for a rented or stored machine that would
 * do: if there is one, the line is yellow and NoteOf adds where it is, otherwise it is red.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;

namespace Kr.Mission;

public sealed partial class KrMissionMetaData
{
    /// <summary>
    /// Metres. A function with a height of 0 gets no height in its line, one with 2.5 does.
    /// </summary>
    private const float LowestHeightTold = 0.1f;

    /// <summary>What the player is asked before the mission starts, with the machines that are still missing.</summary>
    public string GetMissionAcceptMessage()
    {
        if (missionType == KrMissionType.Tutorial) return KrText.startTutorialConfirmText.Translate();
        // Has to run before the lists of missing machines and functions are read from
        // missionRequirements.
        UpdateMissionRequirements();
        List<string> machines = missionRequirements.missingMachinesRentedExcluded.ConvertAll(LineOf);
        List<string> functions = missionRequirements.missingMachineFunctionsRentedExcluded.ConvertAll(LineOf);
        if (machines.Count + functions.Count == 0) return KrText.startContractConfirmText.Translate();
        return KrText.startContractMissingMachinesConfirmText.Translate(
            Insert(machines, KrText.missingMachineInsert, KrText.missingMachinesInsert),
            Insert(functions, KrText.missingFunctionInsert, KrText.missingFunctionsInsert));
    }

    /// <summary>
    /// Without lines the insert is empty, so the message can speak of machines alone or functions
    /// alone. Two or more lines are joined by line breaks and take the plural text.
    /// </summary>
    private static string Insert(List<string> lines, KrText one, KrText several) =>
        lines.Count == 0 ? "" : (lines.Count == 1 ? one : several).Translate(string.Join("\n", lines));

    private static string LineOf(KrMachine.MachineID machine)
    {
        KrMachineExistence? place = PlaceOf(data => data.machineID == machine);
        return $"- {Colored(KrTextManager.GetTranslation(machine), place)}{NoteOf(place)}";
    }

    private static string LineOf(KrMachine.MachineData.FunctionCategory function)
    {
        // If several machines would do, the last one in AllMachineData decides whether the note
        // says rented or stored.
        KrMachineExistence? place = PlaceOf(data => data.HasFunctionCategory(function));
        string height = function.workingHeight > LowestHeightTold
            ? ", " + Colored(KrText.workingHeight.Translate(Written.Number(function.workingHeight, "0.0")) + "m", place) : "";
        string job = Colored(function.GetCategoryLocaKey().Translate(), place);
        string rank = Colored(KrTextManager.GetTranslation(function.rank), place);
        return $"- {job} ({rank}){height}{NoteOf(place)}";
    }

    /// <summary>Where the player has a machine that would do but isn't counted.</summary>
    private static KrMachineExistence? PlaceOf(Predicate<KrMachine.MachineData> wouldDo) =>
        Array.FindLast(KrMachineManager.Instance.AllMachineData, data =>
            data.machineExistence is KrMachineExistence.Rented or KrMachineExistence.Stored && wouldDo(data))?.machineExistence;

    private static string Colored(string text, KrMachineExistence? place) =>
        KrUIHelper.GetColoredString(text, place is null ? KrUIHelper.COLOR_RED : KrUIHelper.COLOR_YELLOW);

    private static string NoteOf(KrMachineExistence? place) =>
        place is null ? "" : $" ({(place == KrMachineExistence.Rented ? KrText.machineRented : KrText.machineStored).Translate()})";
}
