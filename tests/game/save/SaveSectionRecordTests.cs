/*
 * Checks the records of cargo and of the running mission in the way used for the profile. Local
 * functions build the bytes twice, as the given version wrote them and as they must be written
 * after reading, with defaults for what was not there. SaveFiles.Read turns the first into an
 * object, and writing that object must give the second.
 */
using System.Numerics;
using Kr;
using Kr.FileSystem;
using Kr.MachineSystem;
using Kr.Mission;

namespace Game.Tests;

/// <summary>Records of cargo and the running mission: read from every version and written in the present one.</summary>
public class SaveSectionRecordTests
{
    private static readonly Vector3 place = new(1, 2, 3);
    /// <summary>
    /// Its length is not one, so normalising it on the way would change the bytes and fail the
    /// tests.
    /// </summary>
    private static readonly Quaternion turn = new(0.1f, 0.2f, 0.3f, 0.9f);

    /// <summary>
    /// Versions count as decimal numbers: 2.10 is 2.1, before 2.3, and so has a fill state but not
    /// the later flag that begins with 2.4.
    /// </summary>
    [Theory]
    [InlineData("1.0", false, false)]
    [InlineData("2.3", true, false)]
    [InlineData("2.4", true, true)]
    [InlineData("2.8", true, true)]
    [InlineData("2.10", true, false)]
    public void Cargo_keeps_its_form(string version, bool hasFillState, bool hasForceStatic)
    {
        // The first value of rest lies between the two fields that depend on the version, and the
        // others follow them. The closing 2 of "Frame" is the number of cargos inside it, and
        // "Pipe" is the second of these.
        byte[] Cargo(string id, bool written, params object[] rest) =>
        [
            .. SaveBytes.Of(id, id + "1", place, turn),
            .. hasFillState ? SaveBytes.Of(0.5f) : written ? SaveBytes.Of(0f) : [],
            .. SaveBytes.Of(rest[0]),
            .. hasForceStatic ? SaveBytes.Of(true) : written ? SaveBytes.Of(false) : [],
            .. SaveBytes.Of(rest[1..]),
        ];
        byte[] Frame(bool written) =>
        [
            .. Cargo("Frame", written, 1, true, false, 2),
            .. Cargo("Wood", written, 0, false, false),
            .. Cargo("Pipe", written, 0, false, true, "House", "s1"),
        ];

        var read = SaveFiles.Read<KrCargoPersistence>(Frame(written: false), version);

        Assert.Equal("House", read.framedCargos![1].missionID);
        Assert.Equal(Frame(written: true), KrBuiltinTypeSerializer.Write(read));
    }

    [Theory]
    [InlineData("0.6", 0)]
    [InlineData("2.2", 1)]
    [InlineData("2.6", 2)]
    [InlineData("2.8", 2)]
    public void The_running_mission_keeps_its_form(string version, int machinesAfterTheFirst)
    {
        float v = float.Parse(version);
        // Before 1.2 a false stands where later versions have the number 2. The machines 14, 15
        // and 16 came one by one, and the last 0 is in the present form alone.
        byte[] Mission(bool written) =>
        [
            .. SaveBytes.Of(true, -1f, "House", "Site", "Pit", 0, 1, "Pit", 1, 30f, 1),
            .. SaveBytes.Of("Kr.Mission.KrMissionConditionRestoreData", "Dig", "Dig", 1, 0.5f),
            .. v < 1.2f && !written ? SaveBytes.Of(false) : SaveBytes.Of(2),
            .. SaveBytes.Of(20f, true),
            .. v >= 2.7f ? SaveBytes.Of(1, "Wood", "w1", place, turn, 0f, 0, false, false, false) : written ? SaveBytes.Of(0) : [],
            .. SaveBytes.Of(1, "Pit", 14),
            .. machinesAfterTheFirst > 0 ? SaveBytes.Of(15) : written ? SaveBytes.Of(0) : [],
            .. machinesAfterTheFirst > 1 ? SaveBytes.Of(16) : written ? SaveBytes.Of(0) : [],
            .. written ? SaveBytes.Of(0) : [],
        ];

        var read = SaveFiles.Read<KrMissionPersistence>(Mission(written: false), version);

        Assert.Equal(KrMachine.MachineID.Ostrin_Z80_Dozer, read.machineActiveOnStart);
        Assert.Equal(Mission(written: true), KrBuiltinTypeSerializer.Write(read));
    }

    [Fact]
    public void No_mission_is_one_byte() => Assert.Equal([0], KrBuiltinTypeSerializer.Write(new KrMissionPersistence()));
}
