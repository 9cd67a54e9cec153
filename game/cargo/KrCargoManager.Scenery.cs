namespace Kr;

// Cargo that has become part of a building, or is only looked at.
public partial class KrCargoManager
{
    /// <summary>A piece that is only scenery; null for cargo that the game does not know.</summary>
    public SceneObject? GetStaticObject(string cargoID)
    {
        KrCargoObject.CargoData? entry = GetCargoData(cargoID);
        SceneObject? copy = entry is null ? null : Resources.Create(entry.loadingPath);
        if (copy) SetStaticObject(copy.Get<KrCargoObject>(), entry);
        return copy;
    }

    /// <summary>The same in the place of a piece, which can go for it.</summary>
    public SceneObject? GetStaticObject(KrCargoObject target, bool destroyOriginal)
    {
        SceneObject? copy = GetStaticObject(target.cargoID);
        if (copy) copy.Transform.SetPose(target.Transform.Position, target.Transform.Rotation);
        if (destroyOriginal) DestroyCargoObject(target.CargoUID);
        return copy;
    }

    /// <summary>Turns a piece into mere scenery.</summary>
    public void SetStaticObject(KrCargoObject? cargo, KrCargoObject.CargoData? data)
    {
        if (!cargo || data is null) return;
        if (data.useTriggerForStaticCopy) KeepOnlyTriggers(cargo);
        else if (cargo.Trigger) cargo.Trigger.Object.Destroy();
        // A rack in a wall must not take the pieces that are set down beside it.
        KrCargoFrameComponent? frame = cargo.Get<KrCargoFrameComponent>();
        if (frame) frame.Destroy();
        cargo.Enabled = false;
        cargo.Destroy();
    }

    private static void KeepOnlyTriggers(KrCargoObject cargo)
    {
        foreach (BoxCollider box in cargo.Object.GetAllInChildren<BoxCollider>())
        {
            box.Object.Layer = (int)KrLayer.CargoObject;
            if (!box.IsTrigger) box.Destroy();
        }
    }
}
