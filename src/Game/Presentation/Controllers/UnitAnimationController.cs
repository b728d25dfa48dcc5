using Engine.Graphics;
using GameArchitecture;
using GameCore;
using GameCore.Audio;
using GameCore.Multiplayer;
using Units;

namespace Game.Presentation;

/// <summary>
/// Shows what the server decides about a unit. What it does in each state is data; a unit that does something that no
/// other does has a class of its own.
/// </summary>
public class UnitAnimationController(UnitMoves moves) : EntityBehaviour<IUnitState>, IAnimationController
{
    delegate void Act(UnitAnimationController unit, BasicUnitBehaviour? target);

    static readonly Dictionary<string, Act> actions = new()
    {
        ["face"] = static (unit, target) => unit.Face(target),
        ["rest"] = static (unit, _) => unit.rotationModule?.ChangeTargetOfPartsToDefault(),
        ["shot"] = static (unit, target) => unit.Shoot(target),
        ["shotself"] = static (unit, target) => unit.vps?.Fire(target!, target!.Self),
        ["special"] = static (unit, target) =>
            unit.vps?.Fire(target!, target!.RandomPositionToGetSpecialAttacks ?? target.RandomPositionToGetAttacked),
        ["hit"] = static (unit, target) => unit.hitEffectSpawner?.SpawnHitEffect(target),
        ["bolt"] = static (unit, target) => unit.Strike(target, 0.35f),
        ["longbolt"] = static (unit, target) => unit.Strike(target, 0.8f),
        ["muzzle"] = static (unit, target) => unit.Flash(target),
        ["status"] = static (unit, target) => unit.Afflict(target),
        ["shake"] = static (unit, _) => unit.ShakeCamera(),
        ["dissolve"] = static (unit, _) => unit.DissolveFxController?.AnimateDisssolve(),
        ["wheels"] = static (unit, _) => unit.TurnWheels(true),
        ["nowheels"] = static (unit, _) => unit.TurnWheels(false),
        ["show"] = static (unit, _) => unit.ShowExtra(true),
        ["hide"] = static (unit, _) => unit.ShowExtra(false),
        ["initial"] = static (unit, _) => unit.UnitSoundModule?.PlayInitialSound(),
        ["destroy"] = static (unit, _) => unit.UnitSoundModule?.PlayDestroySound(),
        ["move"] = static (unit, _) => unit.UnitSoundModule?.PlayMoveSound(),
        ["idle"] = static (unit, _) => unit.UnitSoundModule?.PlayIdleSound(),
        ["attack"] = static (unit, _) => unit.UnitSoundModule?.PlayPrimaryAttackSound(),
        ["attackloop"] = static (unit, _) => unit.UnitSoundModule?.PlayPrimaryAttackSoundLoop(),
        ["stopidle"] = static (unit, _) => unit.UnitSoundModule?.StopIdleSound(),
        ["stopall"] = static (unit, _) => unit.UnitSoundModule?.StopAllSounds(),
    };

    /// <summary>The actions that a table of moves may name.</summary>
    public static IReadOnlyCollection<string> Actions => actions.Keys;

    public Animator? animator;
    public StatusEffect? statusEffect;

    /// <summary>Where its shots flash, and with what.</summary>
    public SceneObject? muzzle;
    public string? muzzleEffect;

    /// <summary>A part that is only there at times.</summary>
    public SceneObject? extra;

    protected TargetedRotationModule? rotationModule;
    protected VisiualProjectileSpawner? vps;
    protected MeleeHitEffectSpawner? hitEffectSpawner;
    bool _isSetup, isDead;
    int attackCounter;
    BasicUnitBehaviour? lastTarget;

    protected UnitSoundModule? UnitSoundModule { get; private set; }
    protected DissolveFxController? DissolveFxController { get; private set; }
    protected BasicUnitBehaviour Unit => field ??= Self.Require<BasicUnitBehaviour>();
    protected UnitMoves Moves => moves;

    public virtual void CheckSetup()
    {
        if (_isSetup) return;
        _isSetup = true;
        UnitSoundModule = Get<UnitSoundModule>();
        DissolveFxController = Get<DissolveFxController>();
        rotationModule = Get<TargetedRotationModule>();
        vps = Get<VisiualProjectileSpawner>();
        hitEffectSpawner = Get<MeleeHitEffectSpawner>();
    }

    protected override void OnAttached()
    {
        base.OnAttached();
        if (Architecture.IsStandaloneServer) return;
        CheckSetup();
        if (animator.Exists()) animator.Speed = World.ShowRandom.Range(0.95f, 1.05f);
        State.AddCallback(ZarnAssets.UnitState.AnimationState, AnimationStateChanged);
        State.AddCallback(ZarnAssets.UnitState.CurrentHp, OnCurrentHpChange);
        Stop(); // until news arrive
        Do(moves.Attached);
    }

    protected override void OnDetached()
    {
        if (!Architecture.IsStandaloneServer) Do(moves.Detached);
    }

    protected virtual void AnimationStateChanged()
    {
        if (isDead) return;
        switch ((AnimationState)State.AnimationState)
        {
            case AnimationState.Stopped: Stop(); break;
            case AnimationState.Moving or AnimationState.Chasing:
                attackCounter = 0;
                Do(moves.Moving);
                break;
            case AnimationState.Attacking1: Do(moves.Attacking, lastTarget); break;
            case AnimationState.Attacking2: Do(moves.Attacking2 ?? moves.Attacking, lastTarget); break;
            case AnimationState.StealthMoving: Do(moves.Stealth); break;
        }
    }

    protected virtual void Stop() => Do(moves.Stopped);

    /// <summary>A unit is seen to die while the match runs; once it is over, everybody stays as he is.</summary>
    protected virtual void OnCurrentHpChange()
    {
        if (State.CurrentHp > 0 || isDead || State.MaxHp == 0 || !ClientMatchManager.GamePlaying) return;
        isDead = true;
        Fall();
    }

    protected virtual void Fall() => animator?.SetTrigger("Death");

    public virtual void OnAttackNormal(BasicUnitBehaviour target)
    {
        lastTarget = target;
        if (!isDead) Do(moves.Attack, target);
    }

    public virtual void OnLookAt(BasicUnitBehaviour target) => Do(moves.LookAt, target);

    public virtual void OnIdle()
    {
        if (moves.Idle is { } own) Do(own);
        else Stop();
    }

    public virtual void OnSpawn() => Do(moves.Spawn);
    public virtual void OnDeath() => Do(moves.Death);
    public virtual void OnWalk() { }

    // ---- Words ----

    /// <summary>Does what a line of the table says, word by word.</summary>
    protected void Do(string line, BasicUnitBehaviour? target = null)
    {
        foreach (var (sign, name) in UnitMoves.Read(line))
        {
            if (sign == '|') Do(name.Split('|') is var ways ? ways[attackCounter++ % ways.Length] : "");
            else if (sign == '?') Do(World.ShowRandom.Pick(name.Split('?')));
            else if (sign == ' ') actions[name](this, target.OrNone());
            else if (animator.Exists()) Animate(sign, name);
        }
    }

    void Animate(char sign, string name)
    {
        switch (sign)
        {
            case '+': animator!.SetBool(name, true); break;
            case '-': animator!.SetBool(name, false); break;
            case '!': animator!.SetTrigger(name); break;
            case '@': animator!.Play(name); break;
            case '~': animator!.CrossFade(name, 0.2f); break;
        }
    }

    protected void Face(BasicUnitBehaviour? target)
    {
        if (target is not null) rotationModule?.ChangeTargetOfParts(target.Self.Position);
    }

    protected void Shoot(BasicUnitBehaviour? target)
    {
        if (target is not null) vps?.Fire(target, target.RandomPositionToGetAttacked);
    }

    protected void Flash(BasicUnitBehaviour? target)
    {
        if (muzzleEffect is null || muzzle.OrNone() is not { } from) return;
        var way = target is null ? Self.Forward : target.Self.Position - from.Position;
        Effect.Spawn(muzzleEffect, from.Position, Angles.Look(way with { Y = 0 }));
    }

    /// <summary>A bolt stays level on its way to somebody on the ground.</summary>
    void Strike(BasicUnitBehaviour? target, float seconds)
    {
        if (target is null) return;
        var (from, to) = ((muzzle.OrNone() ?? Self).Position, target.RandomPositionToGetAttacked.Position);
        (Get<LightningPath>() ?? Self.Add(new LightningPath())).Strike(from, to, seconds);
        Effect.Spawn("ElectricHit", to, Quaternion.Identity);
    }

    void Afflict(BasicUnitBehaviour? target)
    {
        if (target is { IsUnderStatusEffect: false } && statusEffect is { } effect) target.ApplyStatusVisual(effect, 3);
    }

    void ShakeCamera()
    {
        if (Get<ImpulseSource>() is { } source) source.Generate(0.1f);
        else Log.Error($"Card Missing Impulse Source: {Name}");
    }

    void TurnWheels(bool turning)
    {
        foreach (var wheel in wheels ??= Self.GetAll<WheelTurner>()) wheel.IsTurning = turning;
    }

    List<WheelTurner>? wheels;

    void ShowExtra(bool shown)
    {
        if (extra.Exists()) extra.Active = shown;
    }
}
