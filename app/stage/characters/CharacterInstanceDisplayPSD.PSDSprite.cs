using Corvelle.Engine;

namespace Corvelle;

internal sealed partial class CharacterInstanceDisplayPSD
{
    /// <summary>One layer. Its name determines which keywords show it, and whether it is an eyelid, which is shown for a moment now and then.</summary>
    internal sealed class PSDSprite : PSDItem
    {
        public const string Except = "-except$";

        private const string Blink = "blink", All = "-all";

        private static readonly Between _open = new(3, 10), _closed = new(0.1f, 0.3f);

        private readonly StageSprite _spriteRenderer;
        private readonly int _baseSortingOrder;
        private IReadOnlyList<string> _keywords = [];
        private string _objectName = "";
        private Routine? _idleAnimationRoutine;

        public PSDSprite(PSDHierarchy psdHierarchy, SceneObject @object, PSDGroup? parent) : base(psdHierarchy, @object, parent)
        {
            _spriteRenderer = @object.Get<StageSprite>()!;
            _baseSortingOrder = _spriteRenderer.Order;
        }

        public override IEnumerable<StageSprite> SpriteRenderers => [_spriteRenderer];

        private bool IsLid => _object.Name.Contains(Blink);

        public override void Load(IReadOnlyList<string> keywords)
        {
            _keywords = keywords;
            _objectName = _object.Name.Replace("@", "");
            StopBlinking();
            bool isShown = IsSelected();
            if (isShown)
                UpdateSortingOrder();
            _object.Active = isShown;
            if (!isShown && IsLid && CanBlink())
                _idleAnimationRoutine = VantorRoutineHost.Start(BlinkNowAndThen());
        }

        public override void HideAllSprites()
        {
            StopBlinking();
            _object.Active = false;
        }

        /// <summary>Applies the rules to each keyword in turn. If none decides, a layer without "-" in its name is shown, unless it is in a group.</summary>
        private bool IsSelected()
        {
            if (_objectName.Contains(Except))
                return !IsInException();
            foreach (string keyword in _keywords)
            {
                if (_objectName.StartsWith('_'))
                    _objectName = _objectName[1..];            // also for the following keywords
                if (Decide(keyword, keyword.Replace("*", "")) is { } isShown)
                    return isShown;
            }
            return Parent == null && (_keywords.Count == 0 || !_objectName.Contains('-'));
        }

        /// <param name="word">The keyword without "*".</param>
        /// <returns>Null if the keyword doesn't decide about this layer.</returns>
        private bool? Decide(string keyword, string word)
        {
            if (keyword.Contains('*') && _objectName.Contains(word))
                return true;
            if (_objectName.Contains(All) && _objectName.Split('-')[1] is { Length: >= 3 } family && keyword.Contains(family[3..]))
                return true;
            if (word.Contains('#') && _objectName == word.Replace("#", "").Trim())
                return false;
            if (_objectName.Contains('-') && ($"{_objectName}!".Contains($"-{word}!") || (_objectName.EndsWith('$') && _objectName.Contains(word))))
                return true;
            return _objectName == word ? true : null;
        }

        /// <summary>
        /// Whether a keyword hides the layer. The layer "tears-except$sad" is hidden by a keyword that begins or ends with "sad", and by one with
        /// which "sad" begins or ends.
        /// </summary>
        private bool IsInException()
        {
            if (!_object.Name.Contains(Except))
                return false;
            string exception = _object.Name.Split(Except)[1];
            return _keywords.Select(static keyword => keyword.Replace("*", "")).Any(word =>
                word.StartsWith(exception, StringComparison.Ordinal) || word.EndsWith(exception, StringComparison.Ordinal)
                || exception.StartsWith(word, StringComparison.Ordinal) || exception.EndsWith(word, StringComparison.Ordinal));
        }

        /// <summary>Nearer figures stand in front of the others.</summary>
        private void UpdateSortingOrder() =>
            _spriteRenderer.Order = _baseSortingOrder + PSDHierarchy.Controller.SceneryParameters.ZoomParameters.SortingOrderOffset;

        private bool CanBlink()
        {
            if (_keywords.Contains(Blink) || BlinkExceptions.Contain(PSDHierarchy.RawExpression))
                return false;
            if (!_object.Name.Contains('-'))
                return true;
            if (_object.Name.Contains(Except))
                return !IsInException();
            string family = _objectName[(_objectName.IndexOf('-') + 1)..];
            return _keywords.Any(keyword => keyword.StartsWith(family, StringComparison.Ordinal) || keyword.EndsWith(family, StringComparison.Ordinal));
        }

        private void StopBlinking()
        {
            VantorRoutineHost.Stop(_idleAnimationRoutine);
            _idleAnimationRoutine = null;
            if (IsLid)
                _object.Active = false;
        }

        private async Coroutine BlinkNowAndThen()
        {
            UpdateSortingOrder();
            while (true)
            {
                await Wait.Seconds(_open.Pick());
                if (!Alive(_object))
                    return;
                _object.Active = true;
                await Wait.Seconds(_closed.Pick());
                if (!Alive(_object))
                    return;
                _object.Active = false;
            }
        }
    }
}
