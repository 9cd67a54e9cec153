using Kr.Persistence;

namespace Kr;

// What the player has given up, by deleting it or by choosing the other company. The cloud may still hold it: until it is replaced there,
// it neither comes back nor raises a question. A company that has gone on elsewhere is another matter.
public static partial class KrGameServices
{
    /// <summary>A file beside the slots, as it has to outlive a slot's company: the saves that were given up, one a line.</summary>
    private static string GivenUpFile(KrProfileSlot slot) => $"{KrProfileManager.GetSavegamePath()}GivenUp0{(int)slot}.txt";

    internal static void GiveUp(KrProfileSlot slot, CompanyHistory company) =>
        WriteGivenUp(slot, company.Saves.Union(GivenUpSaves(slot)));

    private static void WriteGivenUp(KrProfileSlot slot, IEnumerable<string> saves)
    {
        byte[] text = System.Text.Encoding.UTF8.GetBytes(string.Join('\n', saves));
        DurableFile.Write(GivenUpFile(slot), stream => stream.Write(text));
    }

    /// <summary>The player has brought the company back to a slot.</summary>
    internal static void TakeUp(KrProfileSlot slot, CompanyHistory company)
    {
        string[] saves = GivenUpSaves(slot);
        if (saves.Length > 0) WriteGivenUp(slot, saves.Except(company.Saves));
    }

    private static bool IsGivenUp(KrProfileSlot slot, CompanyHistory company)
    {
        try { return GivenUpSaves(slot).Contains(company.LastSave); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Exception(e, slot);
            return false; // the player is asked rather than a company lost
        }
    }

    private static string[] GivenUpSaves(KrProfileSlot slot) => File.Exists(GivenUpFile(slot)) ? File.ReadAllLines(GivenUpFile(slot)) : [];

    /// <summary>Nothing of it is left in the cloud. Where it turns up again, another computer has kept it.</summary>
    internal static void ForgetGivenUp(KrProfileSlot slot)
    {
        try { File.Delete(GivenUpFile(slot)); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Exception(e, slot); }
    }

    /// <summary>Takes a deleted company out of the cloud. One that has gone on elsewhere stays there.</summary>
    /// <param name="everything">Takes out what the player has not given up, too.</param>
    private static void DeleteGivenUp(KrProfileSlot slot, bool everything, Action<string> answer) =>
        Platform.OpenSavegame(slot.ToString(), (error, game) =>
        {
            if (error.Length > 0) answer(error);
            else Platform.ReadSavegame(game, (problem, contents) =>
            {
                if (problem.Length > 0) answer(problem);
                else if (contents.Count == 0) End("");
                else if (everything || contents.All(content => IsGivenUp(slot, new CloudCompany(content).History)))
                    Platform.DeleteSavegame(game, End);
                else answer("");
            });

            void End(string problem)
            {
                if (problem.Length == 0) ForgetGivenUp(slot);
                answer(problem);
            }
        });
}
