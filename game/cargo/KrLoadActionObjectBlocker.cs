namespace Kr;

/// <summary>Makes the place of its collider count as taken.</summary>
public sealed class KrLoadActionObjectBlocker : KrBehaviour, IDynamicObject
{
    public string LogName => "Mission LoadActionObject Blocker " + Name;

    public void ResetObject() { }

    public void SetObject(Vector3 position, Quaternion rotation, SetObjectParams setParams, ResetObjectType setType) { }

    public Vector3 GetPosition() => Vector3.Zero;
}
