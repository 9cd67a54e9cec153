using Kr.Localization;
using Kr.Persistence;

namespace Kr.MachineSystem;

public abstract partial class KrMachine
{
    /// <summary>The catalogue entry of one model, and the state of the player's own machine of that model.</summary>
    public partial class MachineData
    {
        /// <summary>The model is not for sale.</summary>
        public bool isHidden;
        public MachineClass machineClass;
        public MachineID machineID;
        public ManufacturerID manufacturer;
        public string modelName = "";
        public KrText machineInfo;
        public string spritePath = "";
        public int price = 100_000;

        /// <summary>What the machine costs each month. One that costs nothing does not wear while it is used.</summary>
        public int maintenanceCost = 500;
        public int deliveryCost = 100;
        public KrMachineCategory mainFunction = KrMachineCategory.None;
        public List<FunctionCategory> functionCategories = [];

        /// <summary>What it weighs empty.</summary>
        public float tonnes;

        /// <summary>Metres to which a crane reaches.</summary>
        public int workingHeight;

        /// <summary>Cells of the loading grid on its bed for goods: across, up and along.</summary>
        public Int3 goodsBed;

        /// <summary>The space that the machine needs, in its own frame. Nobody measures a machine before that is wanted.</summary>
        public Lazy<Bounds> footprint = new(default(Bounds));
        public KrMachineType type;

        /// <summary>Condition from 0 (worn out) to 1 (new).</summary>
        public float machineCondition = 1;
        public KrEVOStage unlockStage = KrEVOStage.EVO1;

        /// <summary>A model with 0 never wears.</summary>
        public int unlockLevel = 1;

        /// <summary>Belongs to a location and is lent out only there.</summary>
        public bool locationBoundMachine;

        /// <summary>The live machine while one stands in the world.</summary>
        public KrMachine? machineInstance;
        public KrMachineExistence machineExistence;

        /// <summary>Locations on which the machine stands.</summary>
        public readonly List<string> locationUIDs = [];

        /// <summary>What the saved game knows of the machine; a new record at every save.</summary>
        public KrMachinePersistence persistenceData = new();

        /// <summary>Its locations are checked although the player does not drive it.</summary>
        public bool CheckLocation { get; set; }

        /// <summary>Seconds of the present month.</summary>
        public float EcoCycleUsedTime { get; set; }

        public float EcoCycleIdleTime { get; set; }

        public float EcoCycleRepairTime { get; set; }

        public float EcoCycleStoredTime { get; set; }

        /// <summary>Seconds since the machine was last used.</summary>
        public float IdleTime { get; set; }

        public float MachineCondition => machineCondition;

        public KrEVOStage UnlockStage => unlockStage;

        public int UnlockLevel => unlockLevel;

        public bool LocationBoundMachine => locationBoundMachine;

        public Vector3 triggerCenter => footprint.Value.Center;

        public Vector3 triggerSize => footprint.Value.Size;

        public float BaseSize => MathF.Max(triggerSize.X, triggerSize.Z);

        /// <summary>The machine stands in the world.</summary>
        public bool IsInstantiated => machineExistence is not (KrMachineExistence.None or KrMachineExistence.Stored);

        /// <summary>Bought or rented, at work or in the garage.</summary>
        public bool IsInCompany => machineExistence != KrMachineExistence.None;

        public bool IsOwnedByPlayer => machineExistence is KrMachineExistence.Purchased or KrMachineExistence.Stored;

        /// <summary>The player can sit in it; trailers are only towed.</summary>
        public bool IsDrivable => ((int)type & (int)KrMachineType.Interactable) != 0;

        public bool IsTowable => type.Has(KrMachineType.Trailer);

        public bool ShowInQuickSelection => ShowInMotorPool && IsDrivable;

        public bool ShowInMotorPool => machineExistence is not (KrMachineExistence.None or KrMachineExistence.PermanentRent);

        public bool ShowInVehicleTrader => machineExistence <= KrMachineExistence.Stored && !isHidden;

        /// <summary>It stands at the dealer's, whether the company may buy it already or not.</summary>
        public bool IsForSale => machineExistence == KrMachineExistence.None && CanBeOwned;

        /// <summary>The company could have it for good: it stands at the dealer's, or is rented.</summary>
        public bool IsToBuy => machineExistence is KrMachineExistence.None or KrMachineExistence.Rented && CanBeOwned;

        private bool CanBeOwned => ShowInVehicleTrader && !LocationBoundMachine && Resources.Exists<Template>($"KrVehicles/{machineID}");

        public bool IsUnlocked => HasStage && HasLevel;

        private bool HasStage => KrProfileManager.ActiveProfile.PlayerUnlockedEVOStage >= unlockStage;

        private bool HasLevel => KrProfileManager.ActiveProfile.PlayerLevel >= unlockLevel || IsOfFirstFleet;

        /// <summary>What every company begins with can be bought again, or selling it would be for good.</summary>
        private bool IsOfFirstFleet =>
            KrMachineManager.Instance && Array.Exists(KrMachineManager.Instance.defaultMachineData, first => first.machineID == machineID);

        public void ClearForStop()
        {
            EcoCycleUsedTime = EcoCycleIdleTime = EcoCycleRepairTime = EcoCycleStoredTime = IdleTime = 0;
            machineCondition = 1;
        }

        public bool BeStoredInProfile() => IsInCompany;

        /// <summary>Makes the record for the saved game. A machine in the world adds its own part.</summary>
        public void OnStore()
        {
            persistenceData = new KrMachinePersistence
            {
                machineID = machineID,
                existence = machineExistence,
                machineCondition = machineCondition,
                ecoCycleUsedTime = EcoCycleUsedTime,
                ecoCycleIdleTime = EcoCycleIdleTime,
                ecoCycleRepairTime = EcoCycleRepairTime,
                ecoCycleStoredTime = EcoCycleStoredTime,
                idleTime = IdleTime,
            };
            if (IsInstantiated && machineInstance) machineInstance.OnStore();
        }

        /// <summary>Takes over what the saved game knows of a machine, wherever it is.</summary>
        public void OnRestore(KrMachinePersistence record)
        {
            RestoreMachineCondition(record.machineCondition);
            EcoCycleUsedTime = record.ecoCycleUsedTime;
            EcoCycleIdleTime = record.ecoCycleIdleTime;
            EcoCycleRepairTime = record.ecoCycleRepairTime;
            EcoCycleStoredTime = record.ecoCycleStoredTime;
            IdleTime = record.idleTime;
        }

        /// <summary>A new entry for the same model, without the player's machine.</summary>
        [Unused]
        public MachineData GetClone() => new()
        {
            isHidden = isHidden,
            machineClass = machineClass,
            machineID = machineID,
            manufacturer = manufacturer,
            modelName = modelName,
            machineInfo = machineInfo,
            spritePath = spritePath,
            price = price,
            maintenanceCost = maintenanceCost,
            deliveryCost = deliveryCost,
            mainFunction = mainFunction,
            functionCategories = functionCategories,
            tonnes = tonnes,
            workingHeight = workingHeight,
            footprint = footprint,
            type = type,
            unlockStage = unlockStage,
            unlockLevel = unlockLevel,
            locationBoundMachine = locationBoundMachine,
        };

        /// <summary>What kind of machine it is. A trailer isn't called by the truck that carries the same.</summary>
        public string KindName => (type, machineClass) switch
        {
            (KrMachineType.Trailer, MachineClass.Dumper) => KrText.TippingTrailer.Translate(),
            (KrMachineType.Trailer, MachineClass.Flatbed) => KrText.FlatbedTrailer.Translate(),
            _ => KrTextManager.GetTranslation(machineClass),
        };

        /// <summary>Maker and model as screens show them.</summary>
        public string GetTechnicalName() => $"<b>{Brand}</b> {modelName}";

        // Two small makers belong to a larger one but keep their names.
        private string Brand => machineID switch
        {
            _ when manufacturer != ManufacturerID.Rimstad => manufacturer.ToString(),
            MachineID.Loeven_P20_AsphaltPaver => "Löven",
            MachineID.Quist_C11_Compactor or MachineID.Quist_RPlus_AsphaltCompactor => "Quist",
            _ => manufacturer.ToString(),
        };

        /// <summary>What the player lacks to buy or rent the machine.</summary>
        public string GetMissingRequirements() => KrText.showRequirementsText.Translate(
            HasLevel ? "" : KrText.requiredPlayerLevel.Translate(unlockLevel),
            HasStage ? "" : KrText.requiredEvoStage.Translate(KrTextManager.GetTranslation(unlockStage)));
    }
}
