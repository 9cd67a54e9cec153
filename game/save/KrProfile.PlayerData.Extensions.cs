/*
 * Keeps a built flag for the workshop and the gas station of each stage, and mirrors these flags
 * in the extension objects. The two dictionaries are what gets saved. The list of extensions is
 * made at first use and can be dropped, as PriceExtensions does, as long as both Update methods
 * then mark the built ones again. BuildWorkshop and BuildGasstation go through Build, which
 * reports whether the flag changed, and refresh the visuals only if it did.
 */
namespace Kr.Persistence;

public sealed partial class KrProfile
{
    public sealed partial class PlayerData
    {
        /// <summary>
        /// Gives the keys of both dictionaries and the order in which Progress saves their flags.
        /// Changing it changes the format of saved games.
        /// </summary>
        private static readonly KrEVOStage[] stages = [KrEVOStage.EVO1, KrEVOStage.EVO2, KrEVOStage.EVO3];

        private readonly Dictionary<KrEVOStage, bool> workshopBuilt = stages.ToDictionary(static stage => stage, static _ => false);
        private readonly Dictionary<KrEVOStage, bool> gasstationBuilt = stages.ToDictionary(static stage => stage, static _ => false);
        private List<KrHomebaseExtension>? allHomeBaseExtensions;
        private BuildingPermission buildingPermission;

        /// <summary>A workshop and a gas station for each stage.</summary>
        public List<KrHomebaseExtension> AllHomeBaseExtensions =>
            allHomeBaseExtensions ??= [.. stages.SelectMany(
                static stage => new KrHomebaseExtension[] { new KrWorkShopExtension(stage), new KrGasStationExtension(stage) })];

        /// <summary>
        /// Asks the flags, not the state of the extension objects.
        /// </summary>
        internal IEnumerable<KrHomebaseExtension> BuiltExtensions => AllHomeBaseExtensions.Where(extension =>
            extension is KrWorkShopExtension ? WorkshopBuilt(extension.Location) : GasstationBuilt(extension.Location));

        public int WorkshopsBuilt => workshopBuilt.Values.Count(static built => built);

        public int GasstationsBuilt => gasstationBuilt.Values.Count(static built => built);

        /// <summary>The extensions of one stage, the workshop first.</summary>
        public List<KrHomebaseExtension> GetExtensions(KrEVOStage targetLocation) =>
            AllHomeBaseExtensions.FindAll(extension => extension.Location == targetLocation);

        /// <summary>Makes the extensions anew, at the prices of a company with these skills.</summary>
        internal void PriceExtensions()
        {
            // The next access makes new objects, which don't know yet what is built. The first
            // call below causes that, and each call marks its own kind.
            allHomeBaseExtensions = null;
            UpdateWorkshopsBuilt();
            UpdateGasstationsBuilt();
        }

        /// <summary>Tells the workshops of the home bases whether they are built.</summary>
        public void UpdateWorkshopsBuilt() => MarkBuilt<KrWorkShopExtension>(workshopBuilt);

        public void UpdateGasstationsBuilt() => MarkBuilt<KrGasStationExtension>(gasstationBuilt);

        /// <summary>
        /// A stage without an entry counts as not built, whereas the indexers in Build and
        /// MarkBuilt would throw.
        /// </summary>
        public bool WorkshopBuilt(KrEVOStage stage) => workshopBuilt.GetValueOrDefault(stage);

        public bool GasstationBuilt(KrEVOStage stage) => gasstationBuilt.GetValueOrDefault(stage);

        public void BuildWorkshop(KrEVOStage stage, bool value)
        {
            if (!Build<KrWorkShopExtension>(workshopBuilt, stage, value)) return;
            KrPoolManager.Instance.UpdateVisualsWorkshop(stage, value);
        }

        public void BuildGasstation(KrEVOStage stage, bool value)
        {
            if (!Build<KrGasStationExtension>(gasstationBuilt, stage, value)) return;
            KrPoolManager.Instance.UpdateVisualsGasstation(stage, value);
        }

        [Unused] public void AddBuildingPermission(BuildingPermission permission) => buildingPermission |= permission;

        /// <summary>
        /// Clears each bit of the given value: taking EVO1 from EVO3 leaves EVO2 (3 &amp; ~1 = 2),
        /// and taking EVO3 clears both EVO1 and EVO2.
        /// </summary>
        [Unused] public void RemoveBuildingPermission(BuildingPermission permission) => buildingPermission &= ~permission;

        private bool Build<T>(Dictionary<KrEVOStage, bool> built, KrEVOStage stage, bool value) where T : KrHomebaseExtension
        {
            // None is tested first because it has no entry to look up. False tells the caller that
            // nothing changed.
            if (stage == KrEVOStage.None || built[stage] == value) return false;
            built[stage] = value;
            MarkBuilt<T>(built);
            return true;
        }

        /// <summary>Tells the extensions that they are built; the others keep their state.</summary>
        private void MarkBuilt<T>(Dictionary<KrEVOStage, bool> built) where T : KrHomebaseExtension
        {
            foreach (KrHomebaseExtension extension in AllHomeBaseExtensions)
            {
                if (extension is T && built[extension.Location]) extension.ChangeState(KrHomebaseExtension.ExtensionState.Built);
            }
        }
    }
}
