namespace Kr;

public partial class KrCargoManager
{
    // Moves a piece, also one that is not in the scene.
    public sealed partial class CargoRef
    {
        public void SetPosition(Vector3 pos, Quaternion rot, SetObjectParams setParameter) { }

        public void SetPosition(KrPoint point, SetObjectParams setParameter) => SetPosition(point.position, point.rotation, setParameter);

        /// <summary>Puts it on a free place of a location. False when there is none.</summary>
        public bool ResetToLocation(KrLocation? location) => false;

        public bool ResetToLocation(string locationID) => false;

        /// <summary>Without a stage, the one in which the player is.</summary>
        public bool ResetToHomebase(KrEVOStage stage) => false;

        public bool ResetToMerchant(KrEVOStage stage) => false;

        /// <summary>Puts it on a free place of a location on which it is already.</summary>
        public bool ResetToCurrentLocation() => false;

        /// <summary>Puts it on the homebase or, when that is full, at the merchant, and tells the player.</summary>
        public bool ResetToHomebaseMerchant(KrEVOStage resetStage) => false;
    }
}
