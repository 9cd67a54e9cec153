namespace Kr;

public sealed partial class KrCargoObject
{
    /// <summary>Whoever holds the piece lets go.</summary>
    public void ForceDisconnect()
    {
        if (owningLoadingComponent.IsAlive()) owningLoadingComponent.ForceDisconnect(this);
        triggeredLoadingComponent = null;
    }

    /// <summary>Puts a tilted piece upright.</summary>
    public void ResetObject() { }

    public void SetObject(Vector3 position, Quaternion rotation, SetObjectParams setParams, ResetObjectType setType)
    {
        if (setParams.HasFlag(SetObjectParams.Clear) && !IsFree && owningLoadingComponent.IsAlive())
            owningLoadingComponent.ForceDisconnect(this);
        if (cachedRB) cachedRB.Velocity = Vector3.Zero;
        Transform.SetPose(position, rotation);
    }

    /// <summary>The concrete in a bucket, 0 to 1.</summary>
    public float GetFillstate() => 0;

    public void SetFillstate(float fillState) { }
}
