// What a spectator does and wears, whether he is a figure or painted.
uniform vec4 _Mood;           // 0
uniform sampler2D _Wardrobe;  // grey

// `temper` is 0 for those who are first in everything.
float clapping(float temper) { return smoothstep(0.0, 0.1, _Mood.x * 2.6 - 0.3 - temper); }
float cheering(float temper) { return smoothstep(0.0, 0.15, _Mood.x * 1.9 - 0.85 - temper); }
float ownClock(float moment) { return _Mood.y * (0.8 + moment * 0.5) + moment * 40.0; }

vec3 shirt(float which) { return textureLod(_Wardrobe, vec2(which, 0.5), 0.0).rgb; }
vec3 skinTone(float dark) { return mix(vec3(0.56, 0.33, 0.21), vec3(0.12, 0.055, 0.03), dark); }
