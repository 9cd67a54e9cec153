namespace Kr.Mission;

// What the delivered game never uses.
public partial class KrMission
{
    [Unused]
    public string GetConnectedObjectID(SceneObject thing) =>
        objectConnectionsGOs.IndexOf(thing) is >= 0 and var index ? objectConnectionsUIDs[index] : "";

    [Unused] public bool HasConnectedObject(SceneObject thing) => objectConnectionsGOs.Contains(thing);

    /// <summary>Returns the uid, which stays the same for an object that is connected already.</summary>
    [Unused]
    public string AddObjectConnection(SceneObject? thing)
    {
        if (!IsThere(thing)) return "";
        int index = objectConnectionsGOs.IndexOf(thing!);
        if (index < 0)
        {
            index = objectConnectionsUIDs.Count;
            Connect(thing!, Guid.NewGuid().ToString());
        }
        else objectConnectionsCount[index]++;
        thing!.Transform.SetParent(ConnectedObjectParent, keepWorld: true);
        return objectConnectionsUIDs[index];
    }

    [Unused]
    public void RemoveAllObjectConnections()
    {
        if (Object.FindChild(ParentName) is { } all) all.DestroyNow();
        connectedObjectParent = null;
        objectConnectionsUIDs.Clear();
        objectConnectionsGOs.Clear();
        objectConnectionsCount.Clear();
    }

    /// <summary>The money for all steps.</summary>
    [Unused] public int Profit => submissions.Sum(static submission => submission.metaData.GetTotalProfit());

    [Unused] public bool HasCargoSpawnPoints => location is { HasCargoSpawnPoints: true };

    /// <summary>What the player needs on the site now: how many pieces of which cargo.</summary>
    [Unused] public Dictionary<string, int> GetRequiredCargoObjects() => activeSubmission ? activeSubmission.GetRequiredCargoObjects() : [];

    /// <summary>What stands on the site from the steps before.</summary>
    [Unused]
    public List<SceneObject> GetSubmissionMeshs() =>
        [.. submissions.Take(Math.Max(0, currentSubmissionIndex)).Select(static submission => submission.OptimizedMesh)
            .OfType<SceneObject>()];
}
