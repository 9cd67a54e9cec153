namespace Kr;

public sealed partial class KrCargoPersistence
{
    /// <summary>
    /// Makes the piece of its template at the place where it was. Null and a log line for cargo that the game does not know.
    /// </summary>
    /// <param name="initRigidbody">Physics moves it from the start.</param>
    public KrCargoObject? InstantiateCargoObject(bool initRigidbody, KrCargoManager.CargoRef cargoRef)
    {
        KrCargoManager manager = KrCargoManager.Instance;
        KrCargoObject.CargoData? entry = manager.GetCargoData(cargoID);
        SceneObject? made = entry is null ? null : Resources.Create(entry.loadingPath, currentPosition, currentRotation);
        if (!made || made.Get<KrCargoObject>() is not { } cargo)
        {
            Log.Error($"The cargo '{cargoID}' you're trying to Instatiate does not exists!");
            cargoRef.IsUnknownKind = true;
            return null;
        }
        made.Transform.SetParent(manager.CargoParent, keepWorld: true);
        cargo.CargoUID = cargoUID;
        cargo.cargoRef = cargoRef;
        cargoRef.obj = cargo;
        isInstantiated = true;
        if (initRigidbody) cargo.ActivateRigidbody();
        else cargo.DeactivateRigidbody(KrCargoObject.CargoState.IsStatic);
        cargo.SetFillstate(currentFillState);
        return cargo;
    }
}
