namespace TagSystem;

/// <summary>One named value of a category. It equals itself alone, whatever its name.</summary>
public abstract class Tag<T> : Asset where T : Tag<T>;

/// <summary>Buttons that close and reopen together.</summary>
public sealed class ButtonTag : Tag<ButtonTag>;

/// <summary>What kind of source a hit came from.</summary>
public sealed class DamageSourceTypeTag : Tag<DamageSourceTypeTag>;

/// <summary>A kind of unit that others may or may not aim at.</summary>
public sealed class NpcTypeTag : Tag<NpcTypeTag>;
