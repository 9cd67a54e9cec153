using System.Collections;

namespace Kr.MachineSystem;

// Putting the machine somewhere else.
public abstract partial class KrMachine
{
    /// <summary>Places the machine with its moving parts and what it tows. Every move of a machine by the game ends here.</summary>
    public virtual void SetObject(Vector3 position, Quaternion rotation, SetObjectParams setParams, ResetObjectType setType) =>
        throw new NotImplementedException();

    public void SetObject(KrPoint target, SetObjectParams setParams, ResetObjectType setType) =>
        SetObject(target.position, target.rotation, setParams, setType);

    public virtual bool CanSetToPosition() => throw new NotImplementedException();

    public bool SetToPosition(Vector3 position, Quaternion rotation, bool includeGlobalPoints, SetObjectParams setParams) =>
        throw new NotImplementedException();

    public bool SetToNextGlobalJumpPoint(Vector3 position, SetObjectParams setParams) => throw new NotImplementedException();

    public bool SetToLocation(KrLocation location, bool includeGlobalPoints, bool calcDeliveryCost, SetObjectParams setParams, bool instant) =>
        throw new NotImplementedException();

    public int CalculateJumpCosts(KrLocation location, bool includeGlobalPoints, SetObjectParams setParams, bool instant) =>
        throw new NotImplementedException();

    public IEnumerator Internal_SetObject(Vector3 position, Quaternion rotation, SetObjectParams setParams, ResetObjectType setType) =>
        throw new NotImplementedException();

    public void GenerateFallBarrier(KrPoint jumpPoint) => throw new NotImplementedException();

    public void GenerateFallBarrier() => throw new NotImplementedException();

    public void ClearfallBarrier() => throw new NotImplementedException();

    /// <summary>The player's reset: of the working parts, or of the whole machine while it is driven.</summary>
    public virtual void ResetObject() => throw new NotImplementedException();

    public bool ResetToHomebase() => throw new NotImplementedException();

    public bool ResetToLocation() => throw new NotImplementedException();

    public bool ResetToLocation(string locationID) => throw new NotImplementedException();

    public bool ResetToAutoPilotTarget() => throw new NotImplementedException();

    public IEnumerator ResetPermanentRentToLocation(string locationUID) => throw new NotImplementedException();

    public void OnMachineLocationToggle(KrMachineLocationToggleArgs args) => throw new NotImplementedException();

    /// <summary>Lowers earth that stands higher than the machine's wheels.</summary>
    public void FlattenDiggingTerrain() { }

    /// <summary>Takes the machine out of the world.</summary>
    public virtual void SelfDestruct() => throw new NotImplementedException();

    public bool TransformChainIntersection(Vector3[] poly) => throw new NotImplementedException();

    public void OnSetMachine(SetObjectParams setParams, ResetObjectType setType) => throw new NotImplementedException();

    public void StoreMachineComponentOffsets(bool initialOffsets) => throw new NotImplementedException();

    public void RestoreMachineComponentOffsets(bool initialOffsets) => throw new NotImplementedException();

    public void PrepareComponentsForTransport() => throw new NotImplementedException();
}
