/*
 * Adds made-up data of a long game to a profile file when it is saved, so that benchmarks of
 * saving and loading have a realistic amount to handle. OnSave builds machines, cargo, stored
 * cargo and one mission from loop counters alone, so the same content results at each save.
 */
using System.Collections;
using System.Numerics;
using Kr;
using Kr.FileSystem;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;

namespace Groundwork.Benchmarks;

/// <summary>
/// Keeps a long game in the saved game: 10 machines of 25 parts, 300 pieces of cargo and a running mission of 50 conditions.
/// </summary>
internal sealed class FullCompany : KrManager<FullCompany>, IKrSavedSection
{
    /// <summary>
    /// Ends without yielding, as there is nothing to prepare.
    /// </summary>
    public override IEnumerator Init() { yield break; }

    public void OnSave(KrProfileFile file)
    {
        // Casts the numbers 1 to 10 to machine IDs, so these values of the enum decide which
        // machines are stored.
        for (int i = 1; i <= 10; i++) file.VehicleData.Add(Machine((KrMachine.MachineID)i));
        for (int i = 0; i < 300; i++) file.CargoData.Add(Cargo(i));
        // Forty kinds with the amounts 0 to 39, from Cargo_00 to Cargo_39.
        file.StoredCargoData.Add(Enumerable.Range(0, 40).ToDictionary(i => $"Cargo_{i:00}", i => i));
        file.MissionData.Add(Mission());
    }

    private static KrMachinePersistence Machine(KrMachine.MachineID id)
    {
        var machine = new KrMachinePersistence
        {
            machineID = id,
            existence = KrMachineExistence.Purchased,
            mainPosition = new(100, 20, 100)
        };
        for (uint uid = 1; uid <= 25; uid++)
        {
            // Mixes three kinds of part by remainder: 5, 10, 15, 20 and 25 become hooks, 1, 6, 11,
            // 16 and 21 hinges, and the other 15 movements. The key in the dictionary equals the
            // uid inside the entry.
            machine.componentsData[uid] = (uid % 5) switch
            {
                0 => new KrHookComponentPersistence { uid = uid, isConnected = true, cargoID = "Wood_01", cargoUID = $"{id} {uid}" },
                1 => new KrHingeSwingComponentPersistence { uid = uid },
                _ => new KrMovementComponentPersistence { uid = uid, state = 0.5f },
            };
        }
        return machine;
    }

    /// <summary>
    /// The UID is the number as 32 hexadecimal digits, so 255 ends in ff after 30 zeros. The same
    /// number gives the same UID on each call.
    /// </summary>
    private static KrCargoPersistence Cargo(int number) => new()
    {
        cargoID = "ConcreteBlocks_01", cargoUID = $"{number:x32}", currentPosition = new Vector3(number, 20, number),
        isMissionObject = number % 3 == 0, missionID = "EVOI_House_50x50_01", missionStructureUID = "Foundation",
    };

    /// <summary>
    /// Five steps of 10 conditions make the 50, and with 20 pieces each they hold 100 cargo
    /// entries. Each step uses the numbers 0 to 19 again, so its UIDs repeat in the other steps and
    /// in the file's cargo list.
    /// </summary>
    private static KrMissionPersistence Mission()
    {
        var mission = new KrMissionPersistence(true) { missionID = "EVOI_House_50x50_01", siteID = "Site_12" };
        for (int step = 0; step < 5; step++)
        {
            var submission = new KrSubmissionRestoreData
            {
                uid = $"Step {step}",
                restoreCargos = [.. Enumerable.Range(0, 20).Select(Cargo)]
            };
            for (int i = 0; i < 10; i++) submission.conditionRestoreData[$"Task {i}"] = new() { uid = $"Task {i}" };
            mission.submissionRestoreData[submission.uid] = submission;
        }
        return mission;
    }
}
