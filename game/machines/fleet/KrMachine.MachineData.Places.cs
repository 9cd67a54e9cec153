using Kr.Mission;
using Kr.UI;

namespace Kr.MachineSystem;

public abstract partial class KrMachine
{
    // The ground that the machine covers, and the locations on which it stands.
    public partial class MachineData
    {
        /// <summary>Metres by which the footprint is widened: one texel of diggable ground.</summary>
        private const float Margin = 25f / 128;

        /// <summary>World corners of the footprint; null while the machine is not in the world.</summary>
        [Unused] public Vector3[]? TwoDBounds => CornersAround(triggerCenter);

        /// <summary>The same as if the footprint lay around the machine's origin.</summary>
        [Unused] public Vector3[]? TwoDBoundsLocal => CornersAround(Vector3.Zero);

        private Vector3[]? CornersAround(Vector3 middle)
        {
            if (!IsInstantiated || !machineInstance || machineInstance.MainTransform is not { } main) return null;
            float x = triggerSize.X / 2 + Margin, z = triggerSize.Z / 2 + Margin;
            return [Corner(-x, -z), Corner(-x, z), Corner(x, z), Corner(x, -z)];

            Vector3 Corner(float dx, float dz) => main.ToWorldPoint(new Vector3(middle.X + dx, 0, middle.Z + dz));
        }

        public bool IsOnLocation() => locationUIDs.Count > 0;

        public bool IsOnLocation(string locationUID) => locationUIDs.Contains(locationUID);

        public void AddToLocation(string locationUID) => locationUIDs.AddIfNotContained(locationUID);

        public void RemoveFromLocation(string locationUID) => locationUIDs.Remove(locationUID);

        /// <summary>Opens the menu of the first location here that offers one, and returns it.</summary>
        public KrLocationContextMenu? OpenCurrentLocationContextMenu()
        {
            foreach (string uid in locationUIDs)
            {
                KrLocationContextMenu? menu = FindLocationWithMenu(uid)?.ContextMenu;
                if (!menu || menu is not IKrContextMenu offers) continue;
                KrUIWindowController.PrepareContextMenu(new Vector2(Display.Width / 2, Display.Height / 2), showLoadingAnimation: false);
                KrUIWindowController.OpenContextMenu(offers);
                return menu;
            }
            return null;
        }

        /// <summary>The site of the running mission has no menu of its own, but its crane area may.</summary>
        private static KrLocation? FindLocationWithMenu(string uid)
        {
            if (KrLocationManager.Instance.staticLocations.TryGetValue(uid, out KrLocation? location))
                return location.type == KrLocationType.Homebase || location.Discovered && location.type != KrLocationType.TutorialArea
                    ? location
                    : null;
            KrMission? mission = KrMissionManager.CurrentMission;
            if (!KrMissionManager.IsMissionActive || !mission) return null;
            return mission.site && mission.site.location?.uid == uid ? mission.craneArea?.Location : null;
        }
    }
}
