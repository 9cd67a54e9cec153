/*
 * Read opens a saved game from its bytes and Lines walks through it: first whether it is sound,
 * then the company, the time of saving, and each machine with its parts. PlaceOf words a machine's
 * position, while Hanging and LoadOf word what a part does. An empty string from either of these
 * means there is nothing to tell, and Lines leaves it out.
 */
using Kr.FileSystem;
using Kr.MachineSystem;

namespace Kr.Persistence;

/// <summary>
/// Tells in words what a saved game holds: the company's money, where its machines stand, what hangs on them and what they carry.
/// </summary>
public static class SavedGameReport
{
    /// <summary>The report on a file, line by line.</summary>
    public static IEnumerable<string> Read(string path)
    {
        using var file = new KrProfileFile();
        file.Open(File.ReadAllBytes(path));
        // Lines runs only while it is enumerated and reads from the file as it goes, so the list
        // has to be filled here, before the using closes the file.
        return [.. Lines(file).Select(KrProfile.InOneLine)]; // names from the file could steer the terminal
    }

    private static IEnumerable<string> Lines(KrProfileFile file)
    {
        // An unsound file doesn't end the report; the lines after this one tell what can still be
        // read.
        if (!file.IsSound()) yield return "The game would not load this file: it is damaged, or a later version has written it.";
        if (file.ProfileData.ReadFirst<KrProfile>() is { } company)
            yield return $"{company}: money {company.PlayerMoney:N0}, level {company.PlayerLevel}";
        yield return $"Saved {file.WriteTimestamp:yyyy-MM-dd HH:mm:ss}, version {file.Version:0.0}";
        List<KrMachinePersistence> machines = file.VehicleData.ReadAll<KrMachinePersistence>();
        // Machines that don't exist get no lines, but the unfiltered list goes to Hanging, which
        // can then name such a machine as a missing partner.
        foreach (KrMachinePersistence machine in machines.Where(static machine => machine.existence != KrMachineExistence.None))
        {
            yield return $"{machine.machineID}: {PlaceOf(machine)}";
            foreach (KrMachineComponentPersistence part in machine.componentsData.Values)
            {
                // Couplings are told apart first because they need the whole machine list; other
                // parts are described from their own data.
                string told = part is KrMachineCouplingPersistence coupling ? Hanging(machine, coupling, machines) : LoadOf(part);
                if (told.Length > 0) yield return $"    {told}";
            }
        }
    }

    private static string PlaceOf(KrMachinePersistence machine)
    {
        if (machine.existence == KrMachineExistence.Stored) return "in store";
        Vector3 place = machine.mainPosition;
        string driver = machine.isActive ? ", the player sits in it" : "";
        return $"{machine.existence}, at x {place.X:0.0}, y {place.Y:0.0}, z {place.Z:0.0}{driver}";
    }

    /// <summary>Both machines keep the coupling. Where only one does, or the other is not in the world, they may come apart.</summary>
    private static string Hanging(KrMachinePersistence machine, KrMachineCouplingPersistence coupling, List<KrMachinePersistence> machines)
    {
        if (coupling.connectedMachineID == KrMachine.MachineID.Undefined) return "";
        KrMachinePersistence? other = machines.Find(other => other.machineID == coupling.connectedMachineID);
        // The order matters: a partner that is missing or stored is reported before its own
        // couplings are looked at. If A names B and B is in the world but names only C, the line
        // for A ends with "which knows nothing of it".
        string fault =
            other is null or { existence: KrMachineExistence.None or KrMachineExistence.Stored } ? ", which is not in the world"
            : !IsCoupledTo(other, machine.machineID) ? ", which knows nothing of it"
            : "";
        return $"coupled to {coupling.connectedMachineID}{fault}";
    }

    /// <summary>
    /// One match among the machine's couplings is enough, whichever part holds it.
    /// </summary>
    private static bool IsCoupledTo(KrMachinePersistence machine, KrMachine.MachineID other) =>
        machine.componentsData.Values.OfType<KrMachineCouplingPersistence>().Any(coupling => coupling.connectedMachineID == other);

    /// <summary>Empty for a part that carries nothing.</summary>
    private static string LoadOf(KrMachineComponentPersistence part) => part switch
    {
        KrDiggingPersistence { fillState: > 0 } bucket => $"bucket {Percent(bucket.fillState)} full of {bucket.containedMaterial}",
        KrConcreteGathererPersistence { fillState: > 0 } drum => $"{Percent(drum.fillState)} full of concrete",
        KrAttachedCargoPersistence { isConnected: true } hook => $"holds {hook.cargoID}",
        KrCargoForkLiftComponentPersistence { isConnected: true } forks => $"holds {forks.cargoID}",
        KrCargoAreaMobilePersistence { cargoIDs.Length: > 0 } area => $"carries {Counted(area.cargoIDs)}",
        KrMachineTransportAreaPersistence { machineIDs.Length: > 0 } deck => $"carries {string.Join(", ", deck.machineIDs)}",
        _ => "",
    };

    /// <summary>
    /// Takes a share, not a percentage: 0.25 gives "25 %". A trace such as 0.004 still passes the
    /// test for more than zero and reads "0 %".
    /// </summary>
    private static string Percent(float share) => $"{share * 100:0} %";

    /// <summary>
    /// Groups equal kinds: pipe, pipe, beam gives "2 x pipe, 1 x beam".
    /// </summary>
    private static string Counted(string[] kinds) =>
        string.Join(", ", kinds.CountBy(static kind => kind).Select(static kind => $"{kind.Value} x {kind.Key}"));
}
