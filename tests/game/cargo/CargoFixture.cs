using System.Collections;
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Game.Tests;

/// <summary>A company with 100.000, a yard with six places for cargo, and a small catalogue. The player stands in the yard.</summary>
public abstract class CargoFixture : SaveFixture
{
    protected const string Bricks = "Pallet_Bricks_01";
    protected const string Beam = "Wood_03";
    protected const string Rack = "Cargo_WallFrame";
    protected const string Home = "HomebaseEVO1";

    protected static readonly Vector3 Middle = new(500, 10, 500);

    protected readonly KrLocation Yard = new()
    {
        uid = Home,
        type = KrLocationType.Homebase,
        evoStage = KrEVOStage.EVO1,
        center = Middle,
        checkRadius = 60,
        bounds = [new(470, 0, 470), new(470, 0, 530), new(530, 0, 530), new(530, 0, 470)],
        cargoSpawnPoints =
            [.. Enumerable.Range(0, 6).Select(static i => new KrLocation.CargoSpawnPoint(new(480 + 8 * i, 10, 480), Quaternion.Identity))],
    };

    protected CargoFixture()
    {
        KrUIWindowController.Requested += OnWindow;
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        Profile.AdjustPlayerMoney(100_000 - Profile.PlayerMoney);
        new SceneObject("layers").Add<KrLayerManager>();
        new SceneObject("places").Add<KrPositionManager>();
        new SceneObject("locations").Add<KrLocationManager>(m => m.initLocations = [Yard]);
        KrEconomyManager.Instance.Wake();
        Player.Transform.Position = Middle;
        new SceneObject("cargo").Add<KrCargoManager>(m =>
        {
            m.target = Player.Transform;
            m.cargoData = [Row(Bricks, 1000, new(1, 1, 1.2f)), Row(Beam, 2000, new(0.4f, 0.6f, 6.4f)), Row(Rack, 4000, new(2.3f, 3, 5.1f))];
        });
        IdleManager.Add<KrMissionManager>();
        Ground();
        AddMore();
        Frames(40);
        Assert.True(KrManagerBase.AllManagersInitialized);
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Frames(2);
    }

    /// <summary>Adds managers that only some tests need.</summary>
    protected virtual void AddMore() { }

    protected static KrCargoManager Cargo => KrCargoManager.Instance;

    protected SceneObject Player { get; } = new("player");

    /// <summary>What the player was told.</summary>
    protected List<string> Shown { get; } = [];

    public override void Dispose()
    {
        KrUIWindowController.Requested -= OnWindow;
        base.Dispose();
    }

    private void OnWindow(KrUIWindowData data)
    {
        if (data is KrUIMessageWindow.KrUIMessageWindowData message) Shown.Add(message.messageText);
    }

    private static void Ground()
    {
        var ground = new SceneObject("ground");
        ground.Transform.Position = Middle + new Vector3(0, -0.5f, 0);
        ground.Add<BoxCollider>(static box => box.Size = new Vector3(900, 1, 900));
    }

    protected static KrCargoObject.CargoData Row(string id, int price, Vector3 size)
    {
        var entry = new KrCargoObject.CargoData
        {
            id = id,
            price = price,
            loadingPath = "Cargo/" + id,
            colliderSize = size,
            colliderCenter = new Vector3(0, size.Y / 2, 0),
        };
        Resources.Register(entry.loadingPath, () => Build(entry));
        return entry;
    }

    private static SceneObject Build(KrCargoObject.CargoData entry)
    {
        var root = new SceneObject(entry.id) { Layer = (int)KrLayer.CargoTrigger };
        BoxCollider whole = root.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Center = entry.colliderCenter;
            box.Size = entry.colliderSize;
        });
        new SceneObject("solid", root) { Layer = (int)KrLayer.CargoObject }.Add<BoxCollider>(box =>
        {
            box.Center = entry.colliderCenter;
            box.Size = entry.colliderSize;
        });
        MeshRenderer look = root.Add<MeshRenderer>();
        root.Add<KrCargoObject>(piece =>
        {
            piece.cargoID = entry.id;
            piece.data = entry;
            piece.mass = 1;
            piece.cargoTrigger = whole;
            piece.mainMeshFilter = look;
        });
        if (entry.id == Rack)
            root.Add<KrCargoFrameComponent>(static frame =>
            {
                frame.initOrder = KrBehaviour.InitOrder.Awake;
                frame.snapPoints = [new(-0.5f, 0.2f, 0), new(0.5f, 0.2f, 0)];
            });
        return root;
    }

    /// <summary>Puts a piece so many metres east of the player.</summary>
    protected static KrCargoManager.CargoRef Put(string id, float distance = 10, float height = 0) =>
        Cargo.GetCargoByUID(Cargo.InstantiateCargoObject(id, Middle + new Vector3(distance, height, 0), Quaternion.Identity))!;

    /// <summary>The player goes so far east.</summary>
    protected void Go(float distance)
    {
        Player.Transform.Position = Middle + new Vector3(distance, 0, 0);
        Frames(3);
    }

    /// <summary>Saves the company, leaves the game and loads it again.</summary>
    /// <param name="loadMachines">Brings back what machines have kept of their loads, which is before the other cargo comes.</param>
    protected static void SaveAndLoad(Action? loadMachines = null)
    {
        Assert.True(KrSerializableObjectManager.SerializeProfile());
        Run(Cargo.Stop());
        Run(Cargo.SetInitialValues());
        Reload();
        loadMachines?.Invoke();
        Cargo.LoadCargoFromPersistence(clear: false);
        Frames(3);

        static void Run(IEnumerator steps)
        {
            while (steps.MoveNext()) { }
        }
    }

    /// <summary>Something that carries cargo.</summary>
    protected sealed class Carrier : Component, IKrLoadComponent
    {
        public List<KrCargoObject?> CargoObjects { get; } = [];

        public KrMachineCategoryRank CargoRank => KrMachineCategoryRank.Rank1;

        public KrMachineCategory MachineCategory => KrMachineCategory.TransportGoods;

        public void Connect(KrCargoObject? target)
        {
            if (!target || CargoObjects.Contains(target)) return;
            target.owningLoadingComponent = this;
            target.IsLoaded = true;
            target.AttachToParent(Transform);
            CargoObjects.Add(target);
        }

        public void Disconnect(KrCargoObject? target)
        {
            if (!target || !CargoObjects.Remove(target)) return;
            target.owningLoadingComponent = null;
            target.RemoveFromParent();
            target.IsLoaded = false;
        }

        public void ForceDisconnect(KrCargoObject? target) => Disconnect(target);

        public void Transfer(KrCargoObject? targetObject, IKrLoadComponent targetLoadingComponent)
        {
            Disconnect(targetObject);
            targetLoadingComponent.Connect(targetObject);
        }

        public bool CanDisconnect(KrCargoObject? target) => true;

        public bool CanConnect(KrCargoObject? target) => true;

        public bool CanTransfer(KrCargoObject? targetObject, IKrLoadComponent targetLoadingComponent) => true;
    }
}
