/*
 * Turns a machine ID, or a category with a rank, into coloured text for the descriptions of
 * conditions.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;

namespace Kr.Mission;

/// <summary>Names the machine that a condition asks for, in the colour of machines.</summary>
internal static class KrMissionMachineText
{
    /// <summary>
    /// Undefined means that no particular machine is asked for and gives the text for any machine.
    /// </summary>
    public static string NameOf(KrMachine.MachineID machineID) =>
        machineID == KrMachine.MachineID.Undefined ? KrUIHelper.GetColoredAnyMachine() : KrUIHelper.GetColoredMachineName(machineID);

    public static string NameOf(KrMachineCategory category, KrMachineCategoryRank rank)
    {
        // Translated first, because it is inserted as a finished word into the sentence below.
        string job = KrMachine.MachineData.FunctionCategory.GetCategoryLocaKey(category).Translate();
        return KrUIHelper.GetColoredString(KrText.machineWithCategoryAndRank.Translate(job, KrTextManager.GetTranslation(rank)),
            KrUIHelper.COLOR_YELLOW);
    }
}
