using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using FunctionCategory = Kr.MachineSystem.KrMachine.MachineData.FunctionCategory;

namespace Kr.UI;

/// <summary>What the company would gain by a machine that it doesn't have, in one line.</summary>
internal static class MachineGain
{
    /// <summary>The company's own for the work that this one would do better.</summary>
    public static KrMachine.MachineData[] FindCompared(KrMachine.MachineData machine) =>
        OwnMachines.FindGain(machine) is { } job ? [.. OwnMachines.OwnedFor(job.category)] : [];

    /// <summary>All of them have been measured. A machine that is no gain is told by its own figures.</summary>
    public static string Tell(KrMachine.MachineData machine, KrMachine.MachineData[] compared)
    {
        if (machine.IsInCompany || OwnMachines.FindGain(machine) is not { } job) return KrMachineFigures.Describe(machine);
        string work = job.GetCategoryLocaKey().Translate();
        float then = KrMachineFigures.Of(machine).VolumeFor(job.category);
        if (compared.Length == 0)
            return Written.Labelled(KrText.fleet_newWork.Translate(), work) + (then > 0 ? $" · {KrMachineFigures.TellVolume(then)}" : "");
        float now = compared.Max(own => KrMachineFigures.Of(own).VolumeFor(job.category));
        if (now > 0 && then > now)
            return KrText.fleet_instead.Translate(work, KrMachineFigures.TellVolume(then), KrMachineFigures.TellVolume(now));
        float height = compared.Max(own => HeightOf(own, job.category));
        return height > 0 && job.workingHeight > height
            ? KrText.fleet_instead.Translate(work, TellHeight(job.workingHeight), TellHeight(height)) : KrMachineFigures.Describe(machine);
    }

    private static float HeightOf(KrMachine.MachineData machine, KrMachineCategory work) => machine.functionCategories
        .Where(job => job.category == work).Select(static job => job.workingHeight).DefaultIfEmpty().Max();

    private static string TellHeight(float metres) => KrText.map_Metres.Translate(metres);
}
