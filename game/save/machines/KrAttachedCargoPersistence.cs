/*
 * Keeps what a machine part holds in a fixed order: a flag, then identity and pose, then what a
 * subclass adds through Content, then the mission. The same Fields method reads and writes, so its
 * order is the layout of the file.
 */
using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>The piece of cargo that hangs on a part, if any.</summary>
public abstract class KrAttachedCargoPersistence : KrMachineComponentPersistence
{
    public bool isConnected;
    public string cargoID = "", cargoUID = "";
    public Vector3 worldPosition;
    public Quaternion worldRotation = Quaternion.Identity;
    public bool isMissionObject;
    public string missionID = "", missionStructureUID = "";

    protected override void Fields(KrRecordFields fields)
    {
        fields.Of(ref isConnected);
        if (!isConnected) return;
        fields.Of(ref cargoID);
        fields.Of(ref cargoUID);
        fields.Of(ref worldPosition);
        fields.Of(ref worldRotation);
        Content(fields);
        // Older saves lack this flag; it then stays false, and the return below keeps them from
        // reading mission names that they don't hold.
        fields.After(1.3f).Of(ref isMissionObject);
        if (!isMissionObject) return;
        fields.Of(ref missionID);
        fields.Of(ref missionStructureUID);
    }

    /// <summary>What lies in the cargo.</summary>
    protected virtual void Content(KrRecordFields fields) { }
}
