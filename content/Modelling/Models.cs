using Kr.Engine;

namespace Kr.Content.Modelling;

/// <summary>
/// All models by name. One that was never baked on this computer can be used at once: it is baked in the background, its meshes
/// take on their shade when that is done, and a file keeps the result.
/// </summary>
public static class Models
{
    private static readonly Material
        world = new("World", "models"), belts = new("Belt", "belts"), parts = new("Parts", "machines");

    private static readonly object gate = new();
    private static Task baking = Task.CompletedTask;

    /// <summary>Where baked models are kept.</summary>
    public static string Folder { get; set; } = Path.Combine(Folders.Temporary, "models");

    /// <summary>What all models are drawn with; colour and surface are in their corners.</summary>
    public static Material Material => world;

    internal static Material BeltMaterial => belts;

    internal static Material PartsMaterial => parts;

    /// <summary>Names a model. Its builder is called for the near version and, with true, for the coarse one of the same parts.</summary>
    public static void Register(string name, Func<bool, Model> build) => Resources.Register($"Models/{name}", () => Make(name, build));

    /// <summary>Gives the model, or null and one log line. Any thread may ask; <see cref="Resources.LoadAsync{T}"/> does so ahead of time.</summary>
    public static ModelAsset? Load(string name) => Resources.Load<ModelAsset>($"Models/{name}");

    /// <summary>Builds the model's tree of parts; see <see cref="ModelRig"/> for finding them.</summary>
    public static SceneObject? Create(string name, SceneObject? parent = null) => Load(name) is { } model ? ModelRig.Create(model, parent) : null;

    /// <summary>Done when no model waits for its shade any more.</summary>
    public static Task Baking { get { lock (gate) return baking; } }

    private static ModelAsset Make(string name, Func<bool, Model> build)
    {
        string file = Path.Combine(Folder, name + ".model");
        if (ModelFile.Read(file) is { } kept) return kept.Join();

        Model near = build(false), far = build(true);
        ModelAsset asset = Assemble(near, far);
        Guid fingerprint = ModelFile.Fingerprint(asset, near, far);
        if (ModelFile.Read(file, fingerprint) is { } same)
        {
            ModelFile.Write(file, same, fingerprint);
            return same.Join();
        }
        lock (gate) baking = baking.ContinueWith(_ => Bake(asset, near, far, file, fingerprint), TaskScheduler.Default);
        return asset.Join();
    }

    private static void Bake(ModelAsset asset, Model near, Model far, string file, Guid fingerprint)
    {
        try
        {
            Baker.Bake(near);
            Baker.Bake(far);
            ModelAsset baked = Assemble(near, far);
            ModelFile.Write(file, baked, fingerprint);
            baked.Join();
            MainThread.Post(() => asset.TakeMeshes(baked));
        }
        catch (Exception e) { Log.Exception(e, asset.Name); }
    }

    internal static ModelAsset Assemble(Model near, Model far)
    {
        ModelAsset asset = ModelAsset.Of(near);
        List<Form> fine = ModelAsset.FormsOf(near), coarse = ModelAsset.FormsOf(far);
        for (int i = 0; i < fine.Count; i++)
        {
            GameAxes.Fill(asset.Forms[i].Near, fine[i]);
            GameAxes.Fill(asset.Forms[i].Far, coarse[i]);
        }
        return asset;
    }
}
