namespace Kr.Content.Modelling;

/// <summary>
/// All models by name. One that was never baked on this computer can be used at once: it is baked in the background, its meshes
/// take on their ambient occlusion when that is done, and a file keeps the result.
/// </summary>
public static class Models
{
    private static readonly Material
        world = new("World", "models"), belts = new("Belt", "belts"), parts = new("Parts", "machines");

    private static readonly object gate = new();
    private static Task baking = Task.CompletedTask;

    /// <summary>Where baked models are kept.</summary>
    public static string Folder { get; set; } = Path.Combine(Folders.Temporary, "models");

    /// <summary>What all models are drawn with; colour and surface are in their vertices.</summary>
    public static Material Material => world;

    internal static Material BeltMaterial => belts;

    internal static Material PartsMaterial => parts;

    /// <summary>Names a model. Its builder is called for the near version and, with true, for the coarse one of the same parts.</summary>
    public static void Register(string name, Func<bool, Model> build) => Resources.Register(PathOf(name), () => Make(name, build));

    /// <summary>
    /// Gives the model, or null and one log line. Any thread may ask. It stays in memory until as many users have given it back.
    /// </summary>
    public static ModelAsset? Load(string name) => Resources.Load<ModelAsset>(PathOf(name));

    /// <summary>Gives back one use.</summary>
    public static void Release(string name) => Resources.Release<ModelAsset>(PathOf(name));

    /// <summary>
    /// Builds the model's tree of parts; see <see cref="ModelRig"/> for finding them. The tree gives the model back when it is destroyed.
    /// </summary>
    public static SceneObject? Create(string name, SceneObject? parent = null)
    {
        if (Load(name) is not { } model) return null;
        SceneObject root = ModelRig.Create(model, parent);
        root.Add<LoadedModel>(use => use.Model = name);
        return root;
    }

    /// <summary>
    /// Bakes a model that this build of the game has no file of, and lets it go again. Takes seconds: call it in the background.
    /// </summary>
    public static void BakeAhead(string name)
    {
        if (ModelFile.IsCurrent(FileOf(name)) || Load(name) is null) return;
        Baking.Wait();
        Release(name);
    }

    /// <summary>Done when no model waits to be baked any more.</summary>
    public static Task Baking { get { lock (gate) return baking; } }

    private static string PathOf(string name) => $"Models/{name}";

    private static string FileOf(string name) => Path.Combine(Folder, name + ".model");

    private static ModelAsset Make(string name, Func<bool, Model> build)
    {
        string file = FileOf(name);
        if (ModelFile.Read(file) is { } kept) return kept.Join();

        Model near = build(false), far = build(true);
        ModelAsset asset = Assemble(near, far);
        Guid fingerprint = ModelFile.Fingerprint(asset, near, far);
        if (ModelFile.Read(file, fingerprint) is { } same)
        {
            asset.TakeMeshes(same);
            ModelFile.Write(file, asset, fingerprint);
            return asset.Join();
        }
        lock (gate) baking = baking.ContinueWith(_ => Bake(asset, near, far, file, fingerprint), TaskScheduler.Default);
        return asset.Join();
    }

    private static void Bake(ModelAsset asset, Model near, Model far, string file, Guid fingerprint)
    {
        try
        {
            // Another program may have done it meanwhile: journeys are played side by side.
            ModelAsset baked = ModelFile.Read(file, fingerprint) ?? BakeNow(near, far, file, fingerprint);
            baked.Join();
            MainThread.Post(() => asset.TakeMeshes(baked));
        }
        catch (Exception e) { Log.Exception(e, asset.Name); }
    }

    private static ModelAsset BakeNow(Model near, Model far, string file, Guid fingerprint)
    {
        Baker.Bake(near);
        Baker.Bake(far);
        ModelAsset baked = Assemble(near, far);
        ModelFile.Write(file, baked, fingerprint);
        return baked;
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
