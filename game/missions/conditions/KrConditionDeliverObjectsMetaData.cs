using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>What the catalogue knows of a delivery.</summary>
public sealed class KrConditionDeliverObjectsMetaData : KrMissionConditionMetaData
{
    public KrConditionDeliverObjects.DeliverMethod deliverMethod;
    public string locationID = "";
    public List<string> cargoIDs = [];
    public List<int> cargoAmounts = [];
    public KrConditionDeliverObjectsBase.ObjectSource objectSource = KrConditionDeliverObjectsBase.ObjectSource.Bought;
    public bool useCustomSourceLocation;
    public string sourceLocationID = "";

    public override string GetSpecificDescription() =>
        KrConditionDeliverObjects.CreateDescription(
            deliverMethod, cargoIDs, cargoAmounts, locationID, useCustomSourceLocation ? sourceLocationID : "");

    public override void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        WriteInt32(writer, (int)deliverMethod);
        WriteString(writer, locationID);
        WriteInt32(writer, cargoIDs.Count);
        foreach (string cargo in cargoIDs) WriteString(writer, cargo);
        WriteInt32(writer, cargoAmounts.Count);
        foreach (int amount in cargoAmounts) WriteInt32(writer, amount);
        WriteInt32(writer, (int)objectSource);
        WriteBoolean(writer, useCustomSourceLocation);
        WriteString(writer, sourceLocationID);
        base.Write(writer, declaredType, instance);
    }

    public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        deliverMethod = (KrConditionDeliverObjects.DeliverMethod)ReadInt32(reader);
        locationID = ReadString(reader);
        cargoIDs.Clear();
        for (int left = CheckCount(reader, ReadInt32(reader)); left > 0; left--) cargoIDs.Add(ReadString(reader));
        cargoAmounts.Clear();
        for (int left = CheckCount(reader, ReadInt32(reader)); left > 0; left--) cargoAmounts.Add(ReadInt32(reader));
        objectSource = (KrConditionDeliverObjectsBase.ObjectSource)ReadInt32(reader);
        if (file is null || file.Version >= 2.6f) useCustomSourceLocation = ReadBoolean(reader);
        sourceLocationID = ReadString(reader);
        return base.Read(reader, declaredType, file);
    }
}
