namespace Kr.Sound;

/// <summary>What a loose object is made of, for the sounds of its impacts.</summary>
public enum SoundMaterial { Wood = 0, Plastic = 1, Rock = 2, Metal = 3 }
