namespace Kr;

/// <summary>An object of the world that can be placed and reset.</summary>
public interface IDynamicObject
{
    string LogName { get; }

    void ResetObject();

    void SetObject(Vector3 position, Quaternion rotation, SetObjectParams setParams, ResetObjectType setType);

    Vector3 GetPosition();
}
