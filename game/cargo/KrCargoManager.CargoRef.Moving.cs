using Kr.Localization;
using Kr.UI;

namespace Kr;

public partial class KrCargoManager
{
    // Moves a piece, also one that is not in the scene.
    public sealed partial class CargoRef
    {
        private const float MessageDuration = 2;

        private static KrLocationManager Locations => KrLocationManager.Instance;

        /// <summary>When the game looks next for a place for it, after there was none.</summary>
        internal double NextRescue { get; set; }

        public void SetPosition(Vector3 pos, Quaternion rot, SetObjectParams setParameter)
        {
            if (obj) obj.SetObject(pos, rot, setParameter, ResetObjectType.SetPosition);
            else
            {
                LeaveFrame();
                data.currentPosition = pos;
                data.currentRotation = rot;
            }
            CheckLocations(this);
        }

        public void SetPosition(KrPoint point, SetObjectParams setParameter) => SetPosition(point.position, point.rotation, setParameter);

        public void SetPosition(KrLocation.CargoSpawnPoint point, SetObjectParams setParameter) =>
            SetPosition(point.position, point.rotation, setParameter);

        /// <summary>Puts it on a free place of a location. False when there is none.</summary>
        public bool ResetToLocation(KrLocation? location) =>
            location is { HasCargoSpawnPoints: true } && TakePlace(location.GetCargoSpawnPoint(data.cargoID), SetObjectParams.Clear);

        public bool ResetToLocation(string locationID) => ResetToLocation(Locations.GetLocation(locationID));

        /// <summary>Without a stage, the one in which the player is.</summary>
        [Unused] public bool ResetToHomebase(KrEVOStage stage) => ResetToLocation(KrLocationManager.GetHomebaseID(StageOrCurrent(stage)));

        [Unused] public bool ResetToMerchant(KrEVOStage stage) => ResetToLocation(KrLocationManager.GetMerchantID(StageOrCurrent(stage)));

        private static KrEVOStage StageOrCurrent(KrEVOStage stage) => stage == KrEVOStage.None ? Locations.GetCurrentStage() : stage;

        /// <summary>Puts it on a free place of a location on which it is already.</summary>
        public bool ResetToCurrentLocation()
        {
            foreach (string uid in locationUIDs.ToArray())
                if (Locations.GetLocation(uid) is { } location
                    && TakePlace(location.GetCargoSpawnPoint(data.cargoID), SetObjectParams.None))
                    return true;
            return false;
        }

        /// <summary>Puts it on the homebase or, when that is full, at the merchant, and tells the player.</summary>
        public bool ResetToHomebaseMerchant(KrEVOStage resetStage)
        {
            if (resetStage == KrEVOStage.None) return false;
            foreach (string uid in new[] { KrLocationManager.GetHomebaseID(resetStage), KrLocationManager.GetMerchantID(resetStage) })
            {
                if (!TakePlace(Locations.GetSpawnPoint(data.cargoID, uid), SetObjectParams.None)) continue;
                string name = KrTextManager.GetTranslation(data.cargoID);
                string place = KrTextManager.GetTranslation(uid);
                KrUIWindowController.ShowMessageWindow(KrText.cargoResetToLocation.Translate(name, place), MessageDuration);
                return true;
            }
            return false;
        }

        private bool TakePlace(KrLocation.CargoSpawnPoint point, SetObjectParams setParameter)
        {
            if (point.position == Vector3.Zero) return false;
            SetPosition(point, setParameter);
            return true;
        }
    }
}
