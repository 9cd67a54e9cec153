namespace Kr.Mission;

// Objects that actions bring into the world and conditions find again by uid.
public partial class KrMission
{
    private const string ParentName = "ConnectedObjectParent";

    /// <summary>One entry for each connected object: its uid, the object, and how many hold it.</summary>
    private readonly List<string> objectConnectionsUIDs = [];
    private readonly List<SceneObject> objectConnectionsGOs = [];
    private readonly List<int> objectConnectionsCount = [];
    private SceneObject? connectedObjectParent;

    public Transform ConnectedObjectParent
    {
        get
        {
            if (!connectedObjectParent) connectedObjectParent = Object.FindChild(ParentName);
            if (!connectedObjectParent) connectedObjectParent = new SceneObject(ParentName, Object);
            return connectedObjectParent.Transform;
        }
    }

    public SceneObject? GetConnectedObject(string uid) =>
        objectConnectionsUIDs.IndexOf(uid) is >= 0 and var index ? objectConnectionsGOs[index] : null;

    /// <summary>An object that was connected under the uid before is replaced.</summary>
    public void AddObjectConnection(SceneObject? thing, string uid)
    {
        if (!IsThere(thing)) return;
        int index = objectConnectionsUIDs.IndexOf(uid);
        if (index < 0) Connect(thing!, uid);
        else
        {
            objectConnectionsGOs[index] = thing!;
            objectConnectionsCount[index] = Math.Max(1, objectConnectionsCount[index]);
        }
        thing!.Transform.SetParent(ConnectedObjectParent, keepWorld: true);
    }

    /// <summary>Nothing happens while others hold the object, unless it is to be removed in any case.</summary>
    public void RemoveObjectConnection(SceneObject thing, bool removeObject, bool deleteObject, bool isEditorDelete)
    {
        int index = objectConnectionsGOs.IndexOf(thing);
        if (index < 0 || --objectConnectionsCount[index] > 0 && !removeObject) return;
        Disconnect(index);
        if (!deleteObject) return;
        if (isEditorDelete) thing.DestroyNow();
        else thing.Destroy();
    }

    public void RemoveObjectConnection(string uid, bool deleteObject)
    {
        int index = objectConnectionsUIDs.IndexOf(uid);
        if (index < 0 || --objectConnectionsCount[index] > 0) return;
        if (deleteObject && objectConnectionsGOs[index]) objectConnectionsGOs[index].Destroy();
        Disconnect(index);
    }

    private static bool IsThere(SceneObject? thing)
    {
        if (thing) return true;
        Log.Warning("[Mission]: Object for connection to mission is null!");
        return false;
    }

    private void Connect(SceneObject thing, string uid)
    {
        objectConnectionsUIDs.Add(uid);
        objectConnectionsGOs.Add(thing);
        objectConnectionsCount.Add(1);
    }

    private void Disconnect(int index)
    {
        objectConnectionsUIDs.RemoveAt(index);
        objectConnectionsGOs.RemoveAt(index);
        objectConnectionsCount.RemoveAt(index);
    }
}
