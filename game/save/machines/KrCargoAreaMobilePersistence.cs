using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>The cargo on a flatbed. All arrays have one entry for each piece.</summary>
public sealed class KrCargoAreaMobilePersistence : KrMachineComponentPersistence
{
    public bool fixated;
    public string[] cargoIDs = [], cargoUIDs = [];
    public KrCargoObject.AdditionalType[] cargoType = [];
    public Vector3[] localPositions = [];
    public float[] fillStates = [];

    /// <summary>The places that each piece takes.</summary>
    public List<List<Int3>> loadingIndicies = [];

    /// <summary>All that is known of each piece, also what lies in it. Without entries in old saves.</summary>
    public KrCargoPersistence?[] cargos = [];

    public override void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        base.Write(writer, declaredType, instance);
        WriteBoolean(writer, cargoIDs.Length > 0);
        if (cargoIDs.Length == 0) return;
        WriteBoolean(writer, fixated);
        WriteInt32(writer, cargoIDs.Length);
        for (int i = 0; i < cargoIDs.Length; i++)
        {
            WriteString(writer, cargoIDs[i]);
            WriteString(writer, cargoUIDs[i]);
            WriteInt32(writer, (int)cargoType[i]);
            WriteVector3(writer, localPositions[i]);
            WriteSingle(writer, fillStates[i]);
        }
        WriteInt32(writer, loadingIndicies.Count);
        foreach (List<Int3> places in loadingIndicies)
        {
            WriteInt32(writer, places.Count);
            foreach (Int3 place in places)
            {
                WriteInt32(writer, place.x);
                WriteInt32(writer, place.y);
                WriteInt32(writer, place.z);
            }
        }
        for (int i = 0; i < cargoIDs.Length; i++) KrCarriedCargo.Write(writer, i < cargos.Length ? cargos[i] : null);
    }

    public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        base.Read(reader, declaredType, file);
        if (!ReadBoolean(reader)) return this;
        fixated = ReadBoolean(reader);
        int count = CheckCount(reader, ReadInt32(reader));
        cargoIDs = new string[count];
        cargoUIDs = new string[count];
        cargoType = new KrCargoObject.AdditionalType[count];
        localPositions = new Vector3[count];
        fillStates = new float[count];
        for (int i = 0; i < count; i++)
        {
            cargoIDs[i] = ReadString(reader);
            cargoUIDs[i] = ReadString(reader);
            cargoType[i] = (KrCargoObject.AdditionalType)ReadInt32(reader);
            localPositions[i] = ReadVector3(reader);
            if (VersionOf(file) > 1.0f) fillStates[i] = ReadSingle(reader);
        }
        int lists = CheckCount(reader, ReadInt32(reader));
        for (int i = 0; i < lists; i++)
        {
            int taken = CheckCount(reader, ReadInt32(reader));
            var places = new List<Int3>(taken);
            for (int k = 0; k < taken; k++) places.Add(new Int3(ReadInt32(reader), ReadInt32(reader), ReadInt32(reader)));
            loadingIndicies.Add(places);
        }
        cargos = new KrCargoPersistence?[count];
        for (int i = 0; i < count; i++) cargos[i] = KrCarriedCargo.Read(reader, file);
        return this;
    }
}
