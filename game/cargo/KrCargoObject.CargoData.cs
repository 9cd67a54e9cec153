using Kr.MachineSystem;

namespace Kr;

public sealed partial class KrCargoObject
{
    /// <summary>One kind of cargo: an entry of the catalogue.</summary>
    public sealed class CargoData
    {
        /// <summary>Also the id of the name that players read.</summary>
        public string id = "";

        /// <summary>Of one piece.</summary>
        public int price = 42;

        /// <summary>The market's discount now.</summary>
        public float priceModification = 1;

        /// <summary>The template of the pieces, and the picture on cards.</summary>
        public string loadingPath = "";
        public string spritePath = "";

        /// <summary>The box that a piece needs, from its origin.</summary>
        public Vector3 colliderSize;
        public Vector3 colliderCenter;
        [Unused] public KrCargoAreaType requiredArea = KrCargoAreaType.CargoArea;
        public CargoTransportType transportType;

        /// <summary>Who sells it, and from which part of the map on.</summary>
        public KrLocationType locationType = KrLocationType.BuildingMerchant;
        public KrEVOStage minStage = KrEVOStage.EVO1;

        /// <summary>Cells of the loading grid: across, up, along.</summary>
        public Int3 dimensions = new(1, 1, 1);

        /// <summary>A copy that is only scenery keeps its triggers as its only boxes.</summary>
        [Unused] public bool useTriggerForStaticCopy;

        /// <summary>What a hook or a cargo area must be able to carry.</summary>
        public KrMachineCategoryRank cargoRank = KrMachineCategoryRank.Rank1;

        [Unused] public string ID => id;

        public int Price { get => price; set => price = value; }

        public float PriceModification { get => priceModification; set => priceModification = value; }

        /// <summary>It belongs to the drilling rig.</summary>
        public bool IsDrillingCargo =>
            id is KrCargoManager.CARGOID_DRILLHEAD or KrCargoManager.CARGOID_DRILLPIPE or KrCargoManager.CARGOID_COMBINED_DRILLPIPE;
    }
}
