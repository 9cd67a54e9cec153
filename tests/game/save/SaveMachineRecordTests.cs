/*
 * Pins down the bytes of machine records, both as they are written now and as older versions had
 * them. Expected records are put together from Head, Body and SaveBytes, then compared with what
 * the serializer writes or handed to Read under a chosen version. A record has a head, then for a
 * purchased machine a body that ends with the number of parts, then the parts. Nothing in it marks
 * where a field begins, so one field too many or too few shifts all that follow.
 */
using System.Numerics;
using Kr;
using Kr.FileSystem;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.Scene.Terrain;

namespace Game.Tests;

public class SaveMachineRecordTests
{
    /// <summary>
    /// Three different numbers, so that swapped axes show in the comparison.
    /// </summary>
    private static readonly Vector3 place = new(1, 2, 3);
    /// <summary>
    /// Not of unit length, since the squares add up to 0.95: normalizing it on the way would change
    /// the bytes.
    /// </summary>
    private static readonly Quaternion turn = new(0.1f, 0.2f, 0.3f, 0.9f);

    /// <summary>
    /// Each row has the class name as it stands in the record, a part, and the fields expected
    /// after its two ids. The names must keep their spelling, odd ones too, because they are saved.
    /// Some parts shrink when they hold nothing: a cargo area without cargo writes a single false,
    /// even though fixated is true. With cargo, the lists of loading indices follow the pieces,
    /// each with its count: 2 lists, then 2 entries, then 0.
    /// </summary>
    public static TheoryData<string, KrMachineComponentPersistence, object[]> Components() => new()
    {
        { "KrMachineComponentPersistence", new KrMachineComponentPersistence(), [] },
        {
            "KrMovementComponentPersistence",
            new KrMovementComponentPersistence
            {
                state = 0.5f, isStabilized = true, lastAutoMovement = KrMovementComponent.AutoInputMovement.Retract,
            },
            [0.5f, true, 1]
        },
        {
            "KrHingeSwingComponentPersistence",
            new KrHingeSwingComponentPersistence { state = 2, rotationOffset = turn, positionOffset = place }, [2, turn, place]
        },
        {
            "KrHingeLockpersistence", new KrHingeLockpersistence { isLocked = true, rotationOffset = turn, positionOffset = place },
            [true, turn, place]
        },
        { "KrHingeRotatorPersistence", new KrHingeRotatorPersistence { rotation = turn, targetAngle = 45 }, [turn, 45f] },
        { "KrHookMovementPersitence", new KrHookMovementPersitence { cargoConnected = true, position = place }, [true, place] },
        {
            "KrDrillingPipeConnecterComponentPersistence",
            new KrDrillingPipeConnecterComponentPersistence
            {
                isConnected = true, cargoID = "Pipe", cargoUID = "p1", worldPosition = place, worldRotation = turn,
            },
            [true, "Pipe", "p1", place, turn, false]
        },
        { "KrDiggingPersistence", new KrDiggingPersistence { fillState = 0.75f, containedMaterial = GroundType.GRAVEL_CARGO }, [0.75f, 4] },
        { "KrRollingPersistence", new KrRollingPersistence { isEnabled = true }, [true] },
        { "KrConcreteGathererPersistence", new KrConcreteGathererPersistence { fillState = 0.25f }, [0.25f] },
        {
            "KrConcretePouringPersistence",
            new KrConcretePouringPersistence { isPouring = true, reachedExtendedBoomState = true, extensionState = 2 }, [true, true, 2]
        },
        { "KrHookComponentPersistence", new KrHookComponentPersistence(), [false] },
        {
            "KrHookComponentPersistence",
            new KrHookComponentPersistence
            {
                isConnected = true, cargoID = "Wood_01", cargoUID = "w7", worldPosition = place, worldRotation = turn,
                currentFillState = 0.5f, isMissionObject = true, missionID = "House", missionStructureUID = "s1",
            },
            [true, "Wood_01", "w7", place, turn, 0.5f, true, "House", "s1", false]
        },
        {
            "KrCargoForkLiftComponentPersistence",
            new KrCargoForkLiftComponentPersistence { isConnected = true, cargoID = "Bricks", cargoUID = "b1" },
            [true, "Bricks", "b1", false]
        },
        { "KrCargoAreaMobilePersistence", new KrCargoAreaMobilePersistence { fixated = true }, [false] },
        {
            "KrCargoAreaMobilePersistence",
            new KrCargoAreaMobilePersistence
            {
                fixated = true, cargoIDs = ["A", "B"], cargoUIDs = ["a1", "b1"],
                cargoType = [KrCargoObject.AdditionalType.Default, KrCargoObject.AdditionalType.Container],
                localPositions = [place, -place], fillStates = [0, 1], loadingIndicies = [[new(0, 0, 1), new(0, 0, 2)], []],
            },
            [true, true, 2, "A", "a1", 0, place, 0f, "B", "b1", 2, -place, 1f, 2, 2, new Int3(0, 0, 1), new Int3(0, 0, 2), 0, false, false]
        },
        {
            "KrMachineTransportAreaPersistence",
            new KrMachineTransportAreaPersistence { machineIDs = [KrMachine.MachineID.Ostrin_Z80_Dozer] }, [true, 1, 14]
        },
        {
            "KrMachineCouplingPersistence",
            new KrMachineCouplingPersistence
            {
                connectedMachineID = KrMachine.MachineID.KR_SemiTrailer_LowLoader, connectedCouplingComponentID = 12,
            },
            [20, 12u]
        },
        { "KrSwitcherPerstistence", new KrSwitcherPerstistence { isInCargoState = true }, [true] },
        { "KrPrepareMachineTransportComponentPerstistence",
            new KrPrepareMachineTransportComponentPerstistence { isRetracted = true }, [true] },
        { "KrLightsPersitence", new KrLightsPersitence { lightState = 3 }, [3] },
    };

    /// <summary>The record is read back and written again: that shows every field, without naming them twice.</summary>
    [Theory, MemberData(nameof(Components))]
    public void A_part_of_a_machine_keeps_its_form(string className, KrMachineComponentPersistence part, object[] fields)
    {
        // Must be the same as the key used below, since the expected bytes have 5 in both places
        // after the class name.
        part.uid = 5;
        KrMachinePersistence machine = Excavator(KrMachineExistence.Purchased);
        machine.componentsData.Add(5, part);
        byte[] expected = [.. Head(2, 2), .. Body(1), .. SaveBytes.Of("Kr.Persistence." + className, 5u, 5u), .. SaveBytes.Of(fields)];

        Assert.Equal(expected, KrBuiltinTypeSerializer.Write(machine));
        // Goes from bytes to object to bytes. A field that is written but not read back would
        // return with its default and differ, provided that the sample value is not the default.
        Assert.Equal(expected, KrBuiltinTypeSerializer.Write(Read(expected, SaveFiles.VersionText)));
    }

    [Fact]
    public void A_stored_machine_keeps_only_its_condition()
    {
        // The head has 4 + 4 + 5 * 4 + 1 = 29 bytes and the condition adds 4, which makes 33.
        // Place, state and parts are left out.
        byte[] bytes = KrBuiltinTypeSerializer.Write(Excavator(KrMachineExistence.Stored));

        Assert.Equal([.. Head(2, 3), .. SaveBytes.Of(0.75f)], bytes);
        Assert.Equal(33, bytes.Length);
        KrMachinePersistence read = Read(bytes, "2.8");
        // The machine was saved in the state Drive, which a stored one does not keep.
        Assert.Equal((0.75f, KrMachineState.Undefined), (read.machineCondition, read.machineState));
    }

    /// <summary>
    /// The fields between the existence and the body by version: one flag in 0.4, four times from
    /// 0.6, the idle time from 1.0 and the transport mode from 2.5. The rows stand on both sides of
    /// these changes, where a wrong comparison of versions would misread the body.
    /// </summary>
    [Theory]
    [InlineData("0.3", false, false, false, false)]
    [InlineData("0.4", true, false, false, false)]
    [InlineData("0.6", false, true, false, false)]
    [InlineData("0.9", false, true, false, false)]
    [InlineData("1.0", false, true, true, false)]
    [InlineData("2.4", false, true, true, false)]
    [InlineData("2.5", false, true, true, true)]
    public void Machines_of_old_versions_load(string version, bool hasExtraFlag, bool hasTimes, bool hasIdleTime, bool hasTransportMode)
    {
        // Uses machine 14, because an excavator with the number 2 loses its state and condition
        // before version 1.5, as the next test shows.
        byte[] bytes =
        [
            .. SaveBytes.Of(14, 2),
            .. hasExtraFlag ? SaveBytes.Of(true) : [],
            .. hasTimes ? SaveBytes.Of(1f, 2f, 3f, 4f) : [],
            .. hasIdleTime ? SaveBytes.Of(5f) : [],
            .. hasTransportMode ? SaveBytes.Of(true) : [],
            .. Body(0),
        ];

        KrMachinePersistence read = Read(bytes, version);

        // The body comes last, so its values are right only if the reader took exactly the fields
        // of that version before it.
        Assert.Equal((place, turn, KrMachineState.Drive, 0.75f),
            (read.mainPosition, read.mainRotation, read.machineState, read.machineCondition));
        // The stored time is the fourth of the four, hence 4; without them it stays 0.
        Assert.Equal(hasTimes ? 4 : 0, read.ecoCycleStoredTime);
        Assert.Equal(hasIdleTime ? 5 : 0, read.idleTime);
        Assert.Equal(hasTransportMode, read.isInTransportMode);
    }

    [Theory]
    [InlineData("1.4", KrMachineState.Undefined, 1f)]
    [InlineData("1.5", KrMachineState.Drive, 0.75f)]
    public void Old_excavators_keep_only_their_place(string version, KrMachineState state, float condition)
    {
        // Both rows read the same bytes, as 1.4 and 1.5 share one layout. The version alone
        // decides whether the state and the condition 0.75 are kept or replaced by Undefined and
        // 1.
        KrMachinePersistence read = Read([.. SaveBytes.Of(2, 2, 1f, 2f, 3f, 4f, 5f), .. Body(0)], version);

        Assert.Equal((place, state, condition), (read.mainPosition, read.machineState, read.machineCondition));
    }

    /// <summary>A frame on a truck comes back with what lies in it, and mission cargo still belongs to its mission.</summary>
    [Fact]
    public void Carriers_keep_all_that_is_known_of_their_cargo()
    {
        // This one piece is carried in two ways below: inside the frame, and directly on the hook.
        var wall = new KrCargoPersistence
        {
            cargoID = "Wall",
            cargoUID = "w1",
            isMissionObject = true,
            missionID = "House",
            missionStructureUID = "s1"
        };
        var frame = new KrCargoPersistence
        {
            cargoID = "Frame", cargoUID = "f1", additionalType = KrCargoObject.AdditionalType.Frame, framedCargos = [wall],
            framedCargosFixated = true,
        };
        // The arrays run side by side, with one entry for each piece of cargo at the same index; a
        // further piece needs an entry in each of them.
        var deck = new KrCargoAreaMobilePersistence
        {
            uid = 5, cargoIDs = ["Frame"], cargoUIDs = ["f1"], cargoType = [KrCargoObject.AdditionalType.Frame], localPositions = [place],
            fillStates = [0], loadingIndicies = [[new(0, 0, 0)]], cargos = [frame],
        };
        var hook = new KrHookComponentPersistence { uid = 6, isConnected = true };
        // The hook has fields of its own for its cargo. Take fills them from the piece, and
        // ToCargo makes a piece of them again after loading.
        hook.Take(wall);
        var forks = new KrCargoForkLiftComponentPersistence { uid = 7, isConnected = true, cargo = frame };
        KrMachinePersistence truck = Excavator(KrMachineExistence.Purchased);
        foreach (KrMachineComponentPersistence part in (KrMachineComponentPersistence[])[deck, hook, forks])
            truck.componentsData.Add(part.uid, part);

        byte[] written = KrBuiltinTypeSerializer.Write(truck);
        Dictionary<uint, KrMachineComponentPersistence> read = Read(written, SaveFiles.VersionText).componentsData;

        // Deck and forks both carry the frame, so both must return it with the wall inside and the
        // wall's mission.
        foreach (KrCargoPersistence? piece in (KrCargoPersistence?[])[((KrCargoAreaMobilePersistence)read[5]).cargos[0],
            ((KrCargoForkLiftComponentPersistence)read[7]).cargo])
            Assert.Equal(("f1", true, "w1", "House"),
                (piece!.cargoUID, piece.framedCargosFixated, piece.framedCargos![0].cargoUID, piece.framedCargos[0].missionID));
        Assert.Equal("s1", ((KrHookComponentPersistence)read[6]).ToCargo().missionStructureUID);
    }

    /// <summary>
    /// The fill state joins the hook in 1.3 and the mission in 1.4. A missing field is read as 0 or
    /// as an empty text.
    /// </summary>
    [Theory]
    [InlineData("1.0", false, false)]
    [InlineData("1.3", true, false)]
    [InlineData("1.4", true, true)]
    public void Hooks_of_old_versions_load(string version, bool hasFillState, bool hasMission)
    {
        // The head has five times and no transport mode, as fits versions from 1.0 up to 2.4. The
        // hook ends without the last flag that the current form has.
        byte[] bytes =
        [
            .. SaveBytes.Of(14, 2, 1f, 2f, 3f, 4f, 5f), .. Body(1),
            .. SaveBytes.Of("Kr.Persistence.KrHookComponentPersistence", 5u, 5u, true, "Wood_01", "w7", place, turn),
            .. hasFillState ? SaveBytes.Of(0.5f) : [],
            .. hasMission ? SaveBytes.Of(true, "House", "s1") : [],
        ];

        var hook = (KrHookComponentPersistence)Read(bytes, version).componentsData[5];

        Assert.Equal(("w7", hasFillState ? 0.5f : 0, hasMission ? "House" : ""), (hook.cargoUID, hook.currentFillState, hook.missionID));
    }

    [Fact]
    public void Parts_before_an_unknown_one_are_kept()
    {
        // The body announces three parts, but the second has an unknown class. No length is saved
        // with a part, so the reader cannot tell where the next begins and has to stop there.
        byte[] bytes =
        [
            .. Head(2, 2), .. Body(3),
            .. SaveBytes.Of("Kr.Persistence.KrLightsPersitence", 5u, 5u, 3),
            .. SaveBytes.Of("Kr.Persistence.KrWings", 6u, 6u, 1, 2, 3, 4, 5, 6),
        ];

        KrMachinePersistence read = Read(bytes, "2.8");

        // The part read before the unknown one stays, and so does the body.
        Assert.Equal([5u], read.componentsData.Keys);
        Assert.Equal(KrMachineState.Drive, read.machineState);
    }

    [Fact]
    public void A_machine_cut_off_within_its_parts_keeps_its_place()
    {
        // The record ends after the first of the two ids, in the middle of a part whose class is
        // known.
        byte[] bytes = [.. Head(2, 2), .. Body(1), .. SaveBytes.Of("Kr.Persistence.KrLightsPersitence", 5u)];

        KrMachinePersistence read = Read(bytes, "2.8");

        // This costs more than an unknown class does: the place is kept, while state, condition
        // and parts fall back to their defaults.
        Assert.Equal((place, KrMachineState.Undefined, 1f), (read.mainPosition, read.machineState, read.machineCondition));
        Assert.Empty(read.componentsData);
    }

    /// <summary>
    /// The values are those that Head and Body write, so a change here needs the same change there.
    /// The five times are 1 to 5 in the order of the record, which makes a swap visible.
    /// </summary>
    private static KrMachinePersistence Excavator(KrMachineExistence existence) => new()
    {
        machineID = KrMachine.MachineID.Ostrin_E49_Excavator, existence = existence, isActive = true, mainPosition = place,
        mainRotation = turn, machineState = KrMachineState.Drive, machineCondition = 0.75f, ecoCycleUsedTime = 1, ecoCycleIdleTime = 2,
        ecoCycleRepairTime = 3, ecoCycleStoredTime = 4, idleTime = 5, isInTransportMode = true,
    };

    /// <summary>
    /// The current form, with five times and the transport mode: 29 bytes. Tests of versions before
    /// 2.5 put their own head together.
    /// </summary>
    private static byte[] Head(int machineID, int existence) => SaveBytes.Of(machineID, existence, 1f, 2f, 3f, 4f, 5f, true);

    /// <summary>
    /// Begins with a flag, then place, turn, the state 2 for Drive and the condition. It writes
    /// just the number of parts; the caller appends the parts themselves, or fewer to get a broken
    /// record.
    /// </summary>
    private static byte[] Body(int parts) => SaveBytes.Of(true, place, turn, 2, 0.75f, parts);

    private static KrMachinePersistence Read(byte[] record, string version) => SaveFiles.Read<KrMachinePersistence>(record, version);
}
