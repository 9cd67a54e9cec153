namespace Kr.Pooling.DynamicObject;

/// <summary>Stands for a place that something is about to take.</summary>
[Unused]
public sealed class KrDynamicObjectDummy : Component, IDynamicObject
{
    public string LogName => "KrDynamicObjectDummy " + Object.Name;

    public void ResetObject() { }

    public void SetObject(Vector3 position, Quaternion rotation, SetObjectParams setParams, ResetObjectType setType) { }

    public Vector3 GetPosition() => Vector3.Zero;
}
