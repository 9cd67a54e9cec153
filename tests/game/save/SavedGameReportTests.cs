/*
 * Writes small saved games and compares what SavedGameReport tells of them with the expected
 * lines. Machine and CoupledTo build the machines of a test, Write stores them with a fixed
 * company in one file under the persistent folder, and Report reads that file back as an array.
 * The second test goes on to damage the file on disk, through the path that Write returns.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.FileSystem;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.Scene.Terrain;
using static Kr.MachineSystem.KrMachine;

namespace Game.Tests;

public sealed class SavedGameReportTests : SaveFixture
{
    [Fact]
    public void It_tells_where_machines_stand_what_they_carry_and_which_trailer_will_come_loose()
    {
        // Truck and flatbed name each other, which makes a full coupling. The low loader names the
        // truck too, but the truck names only the flatbed, so the report must say that this
        // coupling is one-sided. The excavator names a dozer that exists but is stored.
        KrMachinePersistence truck = Machine(MachineID.Ostrin_T66_FlatbedTruck, CoupledTo(MachineID.KR_SemiTrailer_Flatbed));
        truck.isActive = true;
        truck.mainPosition = new(120.5f, 10, -30);
        string[] report = Report(
            truck,
            Machine(MachineID.KR_SemiTrailer_Flatbed, CoupledTo(MachineID.Ostrin_T66_FlatbedTruck),
                new KrCargoAreaMobilePersistence
                {
                    cargoIDs = ["Pipe", "Wall\u001b[2J", "Pipe"], // a name must not steer the terminal
                    cargoUIDs = ["a", "b", "c"], cargoType = new KrCargoObject.AdditionalType[3],
                    localPositions = new Vector3[3], fillStates = new float[3],
                }),
            Machine(MachineID.KR_SemiTrailer_LowLoader, CoupledTo(MachineID.Ostrin_T66_FlatbedTruck)),
            Machine(MachineID.Ostrin_E49_Excavator, CoupledTo(MachineID.Ostrin_Z80_Dozer),
                new KrDiggingPersistence { fillState = 0.5f, containedMaterial = GroundType.GRAVEL_CARGO }),
            new KrMachinePersistence { machineID = MachineID.Ostrin_Z80_Dozer, existence = KrMachineExistence.Stored });

        // The slice drops the two lines that come before the machines. Equal cargo names are
        // counted together, and the escape character comes out as a space.
        Assert.Equal(
        [
            "Ostrin_T66_FlatbedTruck: Purchased, at x 120.5, y 10.0, z -30.0, the player sits in it",
            "    coupled to KR_SemiTrailer_Flatbed",
            "KR_SemiTrailer_Flatbed: Purchased, at x 0.0, y 0.0, z 0.0",
            "    coupled to Ostrin_T66_FlatbedTruck",
            "    carries 2 x Pipe, 1 x Wall [2J",
            "KR_SemiTrailer_LowLoader: Purchased, at x 0.0, y 0.0, z 0.0",
            "    coupled to Ostrin_T66_FlatbedTruck, which knows nothing of it",
            "Ostrin_E49_Excavator: Purchased, at x 0.0, y 0.0, z 0.0",
            "    coupled to Ostrin_Z80_Dozer, which is not in the world",
            "    bucket 50 % full of GRAVEL_CARGO",
            "Ostrin_Z80_Dozer: in store",
        ], report[2..]);
    }

    [Fact]
    public void It_tells_the_money_and_says_so_when_the_file_is_damaged()
    {
        string path = Write([]);
        Assert.StartsWith("Ann works at Ann & Co: money 1,234,567, level ", SavedGameReport.Read(path).First(), StringComparison.Ordinal);

        byte[] bytes = File.ReadAllBytes(path);
        // Turns an A (65) into @ (64): the length stays the same and only the content is wrong,
        // yet the report must still give a first line.
        bytes[Array.LastIndexOf(bytes, (byte)'A')] ^= 1;
        File.WriteAllBytes(path, bytes);
        Assert.Contains("damaged", SavedGameReport.Read(path).First(), StringComparison.Ordinal);

        File.WriteAllText(path, "no saved game");
        // A file that is no saved game at all must lead to the result 1, not to an exception.
        Assert.Equal(1, LaunchOptions.Take(["--show-save", path]));
        LaunchOptions.Take([]);
    }

    /// <summary>
    /// Write has closed the file before Read opens it.
    /// </summary>
    private static string[] Report(params KrMachinePersistence[] machines) => [.. SavedGameReport.Read(Write(machines))];

    private static string Write(KrMachinePersistence[] machines)
    {
        string path = Path.Combine(Folders.Persistent, "report.krp");
        var company = new KrProfile { profileName = "Ann", companyName = "Ann & Co" };
        company.Data.money = 1234567;
        using var file = new KrProfileFile();
        file.Create(path);
        file.ProfileData.Add(company);
        foreach (KrMachinePersistence machine in machines) file.VehicleData.Add(machine);
        file.Write();
        return path;
    }

    private static KrMachinePersistence Machine(MachineID id, params KrMachineComponentPersistence[] parts)
    {
        var machine = new KrMachinePersistence { machineID = id, existence = KrMachineExistence.Purchased };
        // The count before the addition is the key: the first part gets 0, the second 1, so no two
        // collide.
        foreach (KrMachineComponentPersistence part in parts) machine.componentsData.Add((uint)machine.componentsData.Count, part);
        return machine;
    }

    private static KrMachineCouplingPersistence CoupledTo(MachineID other) => new() { connectedMachineID = other };
}
