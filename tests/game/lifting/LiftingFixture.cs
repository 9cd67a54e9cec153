/*
 * Builds the scene for lifting tests: a slab of ground, a cargo manager, and helpers that make
 * cargo, press the button and give a vehicle a loading area. The constructor steps the frames
 * until the managers are ready, so a test can use Cargo at once. Kind has to come before Put with
 * the same id, because Put takes both the data and the builder that Kind registers. The helpers
 * work on shared managers and step the frames themselves, so their effects can be checked when
 * they return.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

/// <summary>A truck of the player's at (50, 10, 50), and cargo that it can hold.</summary>
public abstract class LiftingFixture : MachinesFixture
{
    private const string Action = KrInputManager.InputData.BUTTON_A;

    protected LiftingFixture()
    {
        // The slab is 1 high around y = 9.5, so its top lies at y = 10, the height from which Put
        // measures.
        var ground = new SceneObject("ground");
        ground.Transform.Position = new Vector3(50, 9.5f, 50);
        ground.Add<BoxCollider>(static box => box.Size = new Vector3(200, 1, 200));
        // CargoObject is the layer of the "solid" child that Build makes, so pieces count as
        // solid, while their trigger on CargoTrigger does not.
        KrLayerManager.Instance.solidObjects = KrLayerManager.Mask(KrLayer.Default, KrLayer.CargoObject);
        new SceneObject("cargo").Add<KrCargoManager>(static manager => manager.target = manager.Transform);
        Frames(10);
        Assert.True(KrManagerBase.AllManagersInitialized);
        Press(); // the button remembers the frame in which another test released it, and that comes again
    }

    protected static KrCargoManager Cargo => KrCargoManager.Instance;

    /// <summary>Makes a kind of cargo known, one tonne each.</summary>
    protected static string Kind(string id, Int3 cells = default, KrMachineCategoryRank rank = KrMachineCategoryRank.Rank1,
        Action<SceneObject>? more = null)
    {
        // The zero default stands for a single cell, since a parameter's default has to be a
        // constant.
        if (cells == default) cells = new Int3(1, 1, 1);
        // Cells (1, 1, 2) give a box of 1.1 by 1.1 by 2.4.
        var size = new Vector3(1.1f * cells.x, 1.1f * cells.y, 1.2f * cells.z);
        var entry = new KrCargoObject.CargoData
        {
            id = id,
            loadingPath = "Cargo/" + id,
            dimensions = cells,
            cargoRank = rank,
            colliderSize = size,
            colliderCenter = new Vector3(0, size.Y / 2, 0),
        };
        Resources.Register(entry.loadingPath, () => Build(entry, more));
        // An entry with the same id is dropped first, so calling Kind twice leaves one entry, the
        // newer.
        Cargo.cargoData = [.. Cargo.cargoData.Where(known => known.id != id), entry];
        return id;
    }

    /// <summary>
    /// The trigger and the solid box have the same size and are centred at half their height, so
    /// the root's position is the underside of the piece. The extra setup in more runs last and
    /// finds the finished piece.
    /// </summary>
    private static SceneObject Build(KrCargoObject.CargoData entry, Action<SceneObject>? more)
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
        root.Add<KrCargoObject>(piece =>
        {
            piece.initOrder = KrBehaviour.InitOrder.Awake;
            piece.cargoID = entry.id;
            piece.data = entry;
            piece.mass = 1;
            piece.cargoTrigger = whole;
            piece.mainMeshFilter = root.Add<MeshRenderer>();
            piece.triggerOffset = new Vector3(0, entry.colliderSize.Y + 0.5f, 0);
            piece.forkOffset = new KrPoint(new Vector3(0, 0, entry.colliderSize.Z / 2), Quaternion.Identity);
        });
        more?.Invoke(root);
        return root;
    }

    /// <summary>Puts a piece so many metres from the truck's middle.</summary>
    protected static KrCargoObject Put(string id, Vector3 at)
    {
        KrCargoManager.CargoRef piece = Cargo.GetCargoByUID(
            Cargo.InstantiateCargoObject(id, new Vector3(50, 10, 50) + at, Quaternion.Identity))!;
        // The piece may exist as data without an object in the scene. Then the object is made
        // here, as callers need its component.
        if (!piece.obj) piece.data.InstantiateCargoObject(initRigidbody: true, piece);
        Frames(2);
        return piece.obj!;
    }

    /// <summary>The player's button.</summary>
    protected static void Press()
    {
        // Frames pass after the press and again after the release, so that both changes are seen
        // and the next Press starts from a released button.
        KrInputManager.VirtualInput.PressButton(Action);
        Frames(2);
        KrInputManager.VirtualInput.ReleaseButton(Action);
        Frames(2);
    }

    protected static void AddArea(SceneObject chassis, Int3 cells, KrMachineCategoryRank ranks = KrMachineCategoryRank.Rank1)
    {
        // The collider's centre undoes the forward offset: z is 3 - 3 = 0 and y is 1.5 + 2 = 3.5.
        // The trigger thus reaches from 1.5 to 5.5 above the chassis origin and 3 to either side
        // along z, with the area's own origin at its front lower edge.
        var place = new SceneObject("area", chassis) { Layer = (int)KrLayer.MachineTrigger };
        place.Transform.LocalPosition = new Vector3(0, 1.5f, 3);
        place.Add<BoxCollider>(static box =>
        {
            box.IsTrigger = true;
            box.Size = new Vector3(4, 4, 6);
            box.Center = new Vector3(0, 2, -3);
        });
        place.Add<KrCargoAreaMobile>(area =>
        {
            area.machineState = KrMachineState.Active;
            area.componentUID = 40;
            area.loadingDimensions = cells;
            area.cargoRank = ranks;
        });
    }
}
